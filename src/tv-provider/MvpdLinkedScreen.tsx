import { ScrollView, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { getLabel } from '../labels/getLabel';
import { Colors } from '../ui/Colors';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { ImageWithTextFallback } from './ImageWithTextFallback';
import type { MvpdDistributor } from './MvpdClientLibrary';
import { getLinkedStyles } from './MvpdStyles';

type Props = { selectedMvpd: MvpdDistributor; dismissCallback: () => void };

/** Tells that the account is linked, and with whom. */
export function MvpdLinkedScreen({ selectedMvpd: { logoUrl, name }, dismissCallback }: Props) {
  const styles = getLinkedStyles();
  return (
    <SafeAreaView style={styles.layer}>
      <ScrollView style={styles.card}>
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
        <View style={styles.half}>
          <ZelText style={styles.message}>{getLabel('mvpd.success.message')}</ZelText>
          <ZelButton
            enabled
            message={getLabel('alert.ok')}
            onPress={dismissCallback}
            style={styles.button}
            messageStyle={styles.buttonText}
          />
        </View>
      </ScrollView>
    </SafeAreaView>
  );
}
