import { Image, View } from 'react-native';
import type { MyTvPopover, MyTvRoute } from '../host/records/myTv';
import { getLabel } from '../labels/getLabel';
import { Colors } from '../ui/Colors';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';
import { useLineBreaks } from '../ui/useLineBreaks';
import { ZelText } from '../ui/ZelText';
import { usePopover } from './MyTvPopover';
import { AccessibilityLabels, RouteIdentifier } from '../mytv/MyTvConstants';

const icons: Record<MyTvRoute, { uri: string }> = {
  [RouteIdentifier.CONTINUE_WATCHING]: Images.icon.universal.continueWatching,
  [RouteIdentifier.WATCHLIST]: Images.icon.universal.watchlist,
  [RouteIdentifier.DOWNLOADS]: Images.icon.universal.download,
};

const getStyles = createStyles(({ isIOS, isTablet }, inPopover: boolean) => {
  const [header, description] = !isIOS ? [17, 13] : isTablet && !inPopover ? [32, 15] : [24, 13];
  const text = { marginHorizontal: 45, color: Colors.WHITE, textAlign: 'center' } as const;
  return {
    container: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: inPopover ? Colors.TERTIARY_100 : Colors.SECONDARY_200,
    },
    disc: { width: 64, height: 64, padding: 6, borderRadius: 32, backgroundColor: Colors.PRIMARY_300 },
    icon: { flex: 1, resizeMode: 'contain' },
    header: { ...text, marginVertical: 16, fontSize: header },
    description: { ...text, fontSize: description },
  };
});

type Props = {
  routeKey: MyTvRoute;
  /** Null: not in one, whatever is around it. */
  popover?: MyTvPopover | null;
};

/** A tab without items. */
export function MyTvPlaceholder({ routeKey, popover }: Props) {
  const around = usePopover();
  const styles = getStyles(Boolean(popover === undefined ? around : popover));
  const breakLines = useLineBreaks();
  return (
    <View style={styles.container}>
      <View style={styles.disc}>
        <Image source={icons[routeKey]} style={styles.icon} />
      </View>
      <ZelText style={styles.header} accessibilityRole="header" testID={AccessibilityLabels.Placeholder.TITLE}>
        {breakLines(getLabel(`${routeKey}.no_data.header`))}
      </ZelText>
      <ZelText style={styles.description} testID={AccessibilityLabels.Placeholder.SUB_TITLE}>
        {breakLines(getLabel(`${routeKey}.no_data.description`))}
      </ZelText>
    </View>
  );
}
