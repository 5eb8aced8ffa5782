import { ScrollView, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { getLabel } from '../labels/getLabel';
import { Colors } from '../ui/Colors';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { ImageWithTextFallback } from './ImageWithTextFallback';
import type { MvpdDistributor } from './MvpdClientLibrary';
import { getLinkedStyles } from './MvpdStyles';

type Props = { selectedMvpd: MvpdDistributor; dismissCallback: () => void };

/** The window's height below which the texts need the room between them. */
const LOW = 600;

/** Tells that the account is linked, and with whom. */
export function MvpdLinkedScreen({ selectedMvpd: { logoUrl, name }, dismissCallback }: Props) {
  const styles = getLinkedStyles(useWindowDimensions().height < LOW);
  return (
    <SafeAreaView style={styles.layer}>
      <View style={styles.card}>
        <ScrollView style={styles.texts}>
          <View style={styles.half}>
            <ImageWithTextFallback
              source={logoUrl}
              fallbackText={name}
              imageStyle={styles.logo}
              imageContentStyle={{ tintColor: Colors.BLACK }}
              textStyle={styles.logoText}
            />
            <ZelText style={styles.title} accessibilityRole="header">
              {getLabel('mvpd.success.title')}
            </ZelText>
          </View>
          <View style={styles.line} />
          <ZelText style={styles.message}>{getLabel('mvpd.success.message')}</ZelText>
        </ScrollView>
        <ZelButton
          enabled
          message={getLabel('alert.ok')}
          onPress={dismissCallback}
          style={styles.button}
          messageStyle={styles.buttonText}
        />
      </View>
    </SafeAreaView>
  );
}
