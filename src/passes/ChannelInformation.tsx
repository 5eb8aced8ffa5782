import { type StyleProp, View, type ViewStyle } from 'react-native';
import { ChannelImage } from '../ui/ChannelImage';
import { Colors } from '../ui/Colors';
import { createStyles } from '../ui/styles';
import { ZelText } from '../ui/ZelText';

type Props = {
  /** The template of an address. */
  channelLogoUrl?: string | null;
  channelTitle?: string | null;
  channelDescription?: string | null;
  channelLogoStyle: StyleProp<ViewStyle>;
  containerStyle: StyleProp<ViewStyle>;
};

const getStyles = createStyles(() => ({
  texts: { flexShrink: 1 },
  title: { color: Colors.WHITE, fontSize: 14 },
  description: { color: Colors.WHITE, fontSize: 12 },
}));

/** What stands over the picture of a category: its channel, and a programme there. */
export function ChannelInformation({
  channelLogoUrl,
  channelTitle,
  channelDescription,
  channelLogoStyle,
  containerStyle,
}: Props) {
  const styles = getStyles();
  return (
    <View style={containerStyle}>
      <ChannelImage imageSource={{ uri: channelLogoUrl }} style={channelLogoStyle} />
      <View style={styles.texts}>
        <ZelText style={styles.title}>{channelTitle}</ZelText>
        <ZelText style={styles.description}>{channelDescription}</ZelText>
      </View>
    </View>
  );
}
