import { NavigationContainer, type NavigationProp } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useState } from 'react';
import { Alert, Image, TouchableHighlight } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { host } from '../host/host';
import { rememberUser } from '../identity/currentUser';
import { getLabel, getLabelOr } from '../labels/getLabel';
import { Colors } from '../ui/Colors';
import { Modal } from '../ui/Modal';
import { FONT_REGULAR } from '../ui/fonts';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { NavigationBackButton } from '../ui/NavigationBackButton';
import { navigationTheme } from '../ui/navigationTheme';
import { SafeAreaStackHeaderContainer } from '../ui/SafeAreaStackHeader';
import { TEST_ID } from '../ui/testIds';
import { handleMvpdLogin } from './handleMvpdLogin';
import type { MvpdDistributor } from './MvpdClientLibrary';
import { MvpdLinkedScreen } from './MvpdLinkedScreen';
import { MvpdListScreen } from './MvpdListScreen';
import { MvpdLoginScreen } from './MvpdLoginScreen';
import { getListStyles } from './MvpdStyles';

type Routes = { MvpdList: undefined; MvpdLogin: { selectedMvpd: MvpdDistributor } };
const Stack = createNativeStackNavigator<Routes>();

const header: NativeStackNavigationOptions = {
  header: (props) => <SafeAreaStackHeaderContainer {...props} />,
  title: '',
  headerStyle: { backgroundColor: Colors.SECONDARY_200 },
  headerShadowVisible: false,
  headerTintColor: Colors.WHITE,
  headerTitleAlign: 'center',
  headerTitleStyle: { color: Colors.WHITE, fontFamily: FONT_REGULAR, fontSize: 16 },
};

function CloseButton({ onPress }: { onPress: () => void }) {
  const styles = getListStyles();
  return (
    <TouchableHighlight
      underlayColor={Colors.TRANSPARENT}
      onPress={onPress}
      accessibilityRole="button"
      {...identified(TEST_ID.CANCEL_BUTTON, getLabel('alert.cancel'))}
    >
      <Image source={Images.icons.cross} style={styles.close} />
    </TouchableHighlight>
  );
}

export function showLinkError(): void {
  // Not every country has the alert's own title on iOS.
  const title = getLabelOr('error_generic_something_wrong_title', 'unexpected.error');
  Alert.alert(title, getLabel('mvpd.link.error'));
}

type Props = { visible?: boolean; onRequestClose: () => void };

/** The way to a linked account: choose a provider, sign in with it, be told that it worked. */
export function MvpdNavigationContainer({ visible = true, onRequestClose }: Props) {
  const [selectedMvpd, setSelectedMvpd] = useState<MvpdDistributor | null>(null);
  const [isSameUser] = useState(rememberUser);

  async function onMvpdLogin(provider: MvpdDistributor): Promise<void> {
    const isLinked = await handleMvpdLogin(provider, isSameUser);
    host.RNMenuCommunicator.closeNavigationMenu();
    if (isLinked) setSelectedMvpd(provider);
    else showLinkError();
  }

  function handleFinish(): void {
    setSelectedMvpd(null);
    onRequestClose();
  }

  return (
    <Modal visible={visible} transparent animationType="fade" onRequestClose={onRequestClose}>
      {/* Its own: the drawer, from which it is opened, is narrower, and closes under it. */}
      <SafeAreaProvider style={{ backgroundColor: Colors.BLACK_50 }}>
        {selectedMvpd ? (
          <Modal transparent animationType="slide">
            <MvpdLinkedScreen selectedMvpd={selectedMvpd} dismissCallback={handleFinish} />
          </Modal>
        ) : (
          <NavigationContainer theme={navigationTheme} documentTitle={{ enabled: false }}>
            <Stack.Navigator screenOptions={header}>
              <Stack.Screen name="MvpdList" options={{ headerRight: () => <CloseButton onPress={onRequestClose} /> }}>
                {({ navigation }: { navigation: NavigationProp<Routes> }) => (
                  <MvpdListScreen
                    onSelect={(provider) => navigation.navigate('MvpdLogin', { selectedMvpd: provider })}
                  />
                )}
              </Stack.Screen>
              <Stack.Screen
                name="MvpdLogin"
                options={({ navigation }) => ({
                  title: getLabelOr('mvpd.login.title', 'mvpd.link'),
                  headerLeft: () => <NavigationBackButton navigation={navigation} />,
                })}
              >
                {({ route }) => (
                  <MvpdLoginScreen
                    selectedMvpd={route.params.selectedMvpd}
                    onMvpdLogin={(provider) => void onMvpdLogin(provider)}
                  />
                )}
              </Stack.Screen>
            </Stack.Navigator>
          </NavigationContainer>
        )}
      </SafeAreaProvider>
    </Modal>
  );
}
