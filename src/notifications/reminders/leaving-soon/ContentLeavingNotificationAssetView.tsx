import { Image, TouchableOpacity, View } from 'react-native';
import type { LeavingSoonAsset } from '../../../host/records/myTv';
import { getLabel } from '../../../labels/getLabel';
import { AgeRatingBadge } from '../../../ui/AgeRatingBadge';
import { identified } from '../../../ui/identified';
import { Images } from '../../../ui/Images';
import { ImageWithPlaceholder } from '../../../ui/ImageWithPlaceholder';
import { ZelText } from '../../../ui/ZelText';
import type { getStyles } from './ContentLeavingStyles';

type Props = {
  asset: LeavingSoonAsset;
  styles: ReturnType<typeof getStyles>;
  onChoose: (choice: 'play' | 'details') => void;
};

/** Three lines fill the banner's height. */
const LARGEST_LINE = 1.3;

/** The picture plays, the texts open the details. */
export function ContentLeavingNotificationAssetView({ asset, styles, onChoose }: Props) {
  const { backgroundUrl, certificate, leavingSoonText, seriesName, seasonNumber, title } = asset;
  const season = seasonNumber != null && `${getLabel('in_app_notifications.leaving.season_initial')}${seasonNumber}`;
  const lines = [seriesName, [season, title].filter(Boolean).join(', ')];
  return (
    <View style={styles.episode}>
      <TouchableOpacity
        onPress={() => onChoose('play')}
        accessibilityRole="button"
        {...identified('icPlay', getLabel('accessibility.play.icon'))}
      >
        <ImageWithPlaceholder
          addGradient
          source={{ uri: backgroundUrl }}
          placeholderImage={Images.placeholder.grid.landscape}
          style={styles.picture}
        >
          <View style={styles.playIcon}>
            <Image source={Images.icons.icPlay} style={styles.playImage} />
          </View>
          <AgeRatingBadge
            ageRating={certificate}
            size={16}
            fontSize={9}
            opacity={0.3}
            positionStyles={{ bottom: 4, right: 4 }}
            featureSwitchable
          />
        </ImageWithPlaceholder>
      </TouchableOpacity>
      <TouchableOpacity style={styles.texts} onPress={() => onChoose('details')} accessibilityRole="button">
        <ZelText numberOfLines={1} maxFontSizeMultiplier={LARGEST_LINE} style={styles.leaving}>
          {leavingSoonText}
        </ZelText>
        {lines.map((line) => (
          <ZelText key={line} numberOfLines={1} maxFontSizeMultiplier={LARGEST_LINE} style={styles.line}>
            {line}
          </ZelText>
        ))}
      </TouchableOpacity>
    </View>
  );
}
