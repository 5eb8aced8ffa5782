import { HeaderBackButton } from '@react-navigation/elements';
import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { Colors } from './Colors';
import { identified } from './identified';

type Props = {
  navigation: Pick<NavigationProp<ParamListBase>, 'navigate' | 'goBack'>;
  /** The route to go back to, if it isn't the last one. */
  destination?: string;
  title?: string;
};

export const NavigationBackButton = ({ navigation, destination, title }: Props) => (
  <HeaderBackButton
    label={title}
    tintColor={Colors.WHITE}
    onPress={() => (destination ? navigation.navigate(destination, undefined, { pop: true }) : navigation.goBack())}
    {...identified('back_button')}
  />
);
