import { ScrollView, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import type { MyTvRoute } from '../host/records/myTv';
import { getLabel } from '../labels/getLabel';
import { refreshMyTv } from '../mytv/MyTvRoutes';
import type { AppDispatch } from '../state/store';
import { AnnouncedText } from '../ui/AnnouncedText';
import { Colors } from '../ui/Colors';
import { FONT_BOLD } from '../ui/fonts';
import { createStyles } from '../ui/styles';
import { ViewHelper } from '../ui/ViewHelper';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { DeepLinkRoutes, RouteIdentifier } from '../mytv/MyTvConstants';

const getStyles = createStyles(({ isIOS, isTablet }, inPopover: boolean) => {
  const isLarge = isIOS || isTablet;
  const text = { marginTop: 15, marginHorizontal: 15, color: Colors.WHITE, textAlign: 'center' } as const;
  return {
    container: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
    card: {
      width: 270,
      paddingBottom: 8,
      borderRadius: 13,
      backgroundColor: inPopover ? Colors.SECONDARY_200 : Colors.TERTIARY_100,
    },
    texts: { paddingVertical: 20 },
    title: { ...text, marginTop: 0, fontFamily: FONT_BOLD, fontSize: isLarge ? 17 : 15 },
    message: { ...text, fontSize: isLarge ? 14 : 12 },
    buttons: { alignItems: 'center' },
    button: { width: 240, minHeight: 40, marginBottom: 15, borderRadius: 30, backgroundColor: Colors.PRIMARY_300 },
    tryAgain: { marginBottom: 20, backgroundColor: Colors.TERTIARY_300 },
    buttonText: { fontSize: 14 },
  };
});

/** Shows another tab. */
export type TabNavigation = { navigate: (route: MyTvRoute) => void };
type Page = 'mytv.downloads' | 'kidsDownloads';
type Props = {
  navigation: TabNavigation;
  popover?: boolean;
  isShown?: boolean;
  /** In place of the texts, the ways to the downloads and the new attempt that it has by itself. */
  title?: string;
  message?: string;
  onPress?: (page: Page) => void;
  customReload?: () => void;
};

/** Stands in for a list that could not be fetched, and leads to what can be watched all the same. */
export function MyTvOffline({ navigation, popover = false, isShown = true, onPress, customReload, ...texts }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const styles = getStyles(popover);
  const reload = () => inBackground(dispatch(refreshMyTv()), 'lists of My TV');
  function redirect(page: Page) {
    if (onPress) onPress(page);
    else if (page === DeepLinkRoutes.KIDS_DOWNLOADS) ViewHelper.startScreen(page);
    else navigation.navigate(page);
  }
  // A screen reader says it of the tab that is shown only.
  const Title = isShown ? AnnouncedText : ZelText;
  const hasDownloads = isFeatureEnabled(Features.DOWNLOADS_SECTION);
  const hasKidsDownloads = isFeatureEnabled(Features.DOWNLOADS_KIDS);
  const button = { enabled: true, fontStyle: FONT_BOLD, messageStyle: styles.buttonText };
  return (
    // A phone held sideways has no room for the whole card.
    <ScrollView contentContainerStyle={styles.container}>
      <View style={styles.card}>
        <View style={styles.texts}>
          <Title style={styles.title} accessibilityRole="header" testID="offline_title">
            {texts.title ?? getLabel('offline.alert.title')}
          </Title>
          {(hasDownloads || hasKidsDownloads) && (
            <ZelText style={styles.message} testID="offline_description">
              {texts.message ?? getLabel('offline.alert.message')}
            </ZelText>
          )}
        </View>
        <View style={styles.buttons}>
          {hasDownloads && (
            <ZelButton
              {...button}
              style={styles.button}
              message={getLabel('offline.alert.button.downloads')}
              onPress={() => redirect(RouteIdentifier.DOWNLOADS)}
              testID="go_to_downloads"
            />
          )}
          {hasKidsDownloads && (
            <ZelButton
              {...button}
              style={styles.button}
              message={getLabel('offline.alert.button')}
              onPress={() => redirect(DeepLinkRoutes.KIDS_DOWNLOADS)}
              testID="go_to_kids_downloads"
            />
          )}
          <ZelButton
            {...button}
            style={[styles.button, styles.tryAgain]}
            message={getLabel('offline.alert.try_again')}
            onPress={customReload ?? reload}
            testID="try_again"
          />
        </View>
      </View>
    </ScrollView>
  );
}
