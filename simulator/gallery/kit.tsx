/*
 * Gallery pages for the app's basic components: texts, buttons, fields, badges, spinners,
 * pictures, bars and the whole set of images. Each page is a component that lays out named
 * samples, and the table at the end gives the pages their names in the gallery. Presses lead to a
 * toast instead of an action, so the samples need no navigation and change nothing. Labels are
 * fetched during rendering, since they are there once the app has started, which is later than the
 * loading of this module.
 */
import { ThemeProvider, DarkTheme } from '@react-navigation/native';
import { type ComponentProps, type ComponentType, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Colors } from '../../src/ui/Colors';
import { getLabel } from '../../src/labels/getLabel';
import { AgeRatingBadge } from '../../src/ui/AgeRatingBadge';
import { AndroidToolbar } from '../../src/ui/AndroidToolbar';
import { BadgeView } from '../../src/ui/BadgeView';
import { ChannelImage } from '../../src/ui/ChannelImage';
import { DataPrivacyLink } from '../../src/ui/DataPrivacyLink';
import { FONT_BOLD, FONT_LIGHT } from '../../src/ui/fonts';
import { Images } from '../../src/ui/Images';
import { ImageWithPlaceholder } from '../../src/ui/ImageWithPlaceholder';
import { NavigationBackButton } from '../../src/ui/NavigationBackButton';
import { NavigationBarViewIOS } from '../../src/ui/NavigationBarViewIOS';
import { NavigationItem } from '../../src/ui/NavigationUIKit';
import { ProgressBar } from '../../src/ui/ProgressBar';
import { SpinnerAnimationView, SpinnerConstants } from '../../src/ui/SpinnerAnimationView';
import { TouchableView } from '../../src/ui/TouchableView';
import { ZelButton } from '../../src/ui/ZelButton';
import { ZelText } from '../../src/ui/ZelText';
import { ZelTextInput } from '../../src/ui/ZelTextInput';
import { toast } from '../web/toast';
import { Sample, Samples } from './Samples';

/**
 * One very long word and more after it, for samples that have to cut, shrink or wrap.
 */
const LONG = 'Benachrichtigungseinstellungen für heruntergeladene Serien';
/**
 * Pictures come from the origin that serves the page: picture('eleven-minutes-late', 'portrait')
 * asks for /images/eleven-minutes-late/portrait there. Without a shape it is the 16-9 one.
 */
const picture = (name: string, shape = '16-9') => ({ uri: `${location.origin}/images/${name}/${shape}` });
/**
 * Shared by everything that can be pressed here; it takes no arguments, so it fits handlers of
 * different kinds.
 */
const pressed = () => toast('Pressed');

/**
 * The tile of 240 by 135 has the 16:9 proportions of the default pictures, so nothing has to be
 * cropped. Two half buttons with the gap of the row need 144 + 16 + 144 = 304; on a narrower page
 * the row wraps and puts them below each other.
 */
const styles = StyleSheet.create({
  title: { color: Colors.WHITE, fontFamily: FONT_LIGHT, fontSize: 26 },
  text: { color: Colors.WHITE, fontSize: 16 },
  bold: { color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 16 },
  quiet: { color: Colors.TERTIARY_500, fontSize: 13 },
  primary: { width: 288, borderRadius: 6, backgroundColor: Colors.PRIMARY_300 },
  secondary: { width: 288, borderRadius: 6, backgroundColor: Colors.TERTIARY_300 },
  pill: { width: 240, minHeight: 40, borderRadius: 30, backgroundColor: Colors.PRIMARY_300 },
  half: { width: 144, borderRadius: 6, backgroundColor: Colors.PRIMARY_300 },
  row: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: 16 },
  field: { width: 288, height: 44, paddingHorizontal: 10, borderRadius: 5, backgroundColor: 'white', fontSize: 16 },
  tile: { width: 240, height: 135 },
  wide: { alignSelf: 'stretch' },
  icon: { width: 96, alignItems: 'center', gap: 6 },
});

/**
 * The first samples use the app's own labels and so show the language of the chosen territory; the
 * others have fixed texts, to look the same everywhere. The same long text is limited in two ways:
 * by a count of characters, where 12 leave "Benachrichti", and by the width of a single line.
 */
const Texts = () => (
  <Samples>
    <Sample name="Light, regular, bold">
      <ZelText style={styles.title}>{getLabel('push_onboarding.title')}</ZelText>
      <ZelText style={styles.text}>{getLabel('push_onboarding.subtitle')}</ZelText>
      <ZelText style={styles.bold}>{getLabel('offline.alert.title')}</ZelText>
      <ZelText style={styles.quiet}>{getLabel('offline.alert.message')}</ZelText>
    </Sample>
    <Sample name="Letters of all countries">
      <ZelText style={styles.text}>Äpfel, Öl, Übermut, Straße · perché, città, più, È · £ 9.99, € 9,99</ZelText>
    </Sample>
    <Sample name="The first 12 letters">
      <ZelText maxCharacters={12} style={styles.text}>
        {LONG}
      </ZelText>
    </Sample>
    <Sample name="One line">
      <ZelText numberOfLines={1} style={styles.title}>
        {LONG}
      </ZelText>
    </Sample>
  </Samples>
);

/**
 * The disabled button differs by the missing "enabled" and still gets the handler, so a toast on
 * pressing it would reveal that it reacts. Its grey text is set here, because the component leaves
 * that look to its caller. The link gets a navigate function that shows the route and title it was
 * given, instead of going there.
 */
const Buttons = () => (
  <Samples>
    <Sample name="Enabled">
      <ZelButton enabled message={getLabel('push_onboarding.accept')} onPress={pressed} style={styles.primary} />
    </Sample>
    <Sample name="Secondary, bold">
      <ZelButton
        enabled
        message={getLabel('offline.alert.try_again')}
        onPress={pressed}
        style={styles.secondary}
        fontStyle={FONT_BOLD}
      />
    </Sample>
    <Sample name="Disabled: its look is the caller's">
      <ZelButton
        message={getLabel('push_onboarding.accept')}
        onPress={pressed}
        style={styles.secondary}
        messageStyle={{ color: Colors.TERTIARY_500 }}
      />
    </Sample>
    <Sample name="Pill">
      <ZelButton enabled message={getLabel('offline.alert.button')} onPress={pressed} style={styles.pill} />
    </Sample>
    <Sample name="Long texts">
      <View style={styles.row}>
        <ZelButton enabled message="Mitgliedschaft fortsetzen" onPress={pressed} style={styles.half} />
        <ZelButton enabled message="Jetzt anmelden" onPress={pressed} style={styles.half} />
      </View>
    </Sample>
    <Sample name="As a link">
      <DataPrivacyLink interactionEnabled endpoint="" navigate={(route, { title }) => toast(`${route}: ${title}`)} />
    </Sample>
  </Samples>
);

/**
 * The empty and the masked field keep their text themselves, the latter from a default value on.
 * The filled one is controlled from here.
 */
function TextFields() {
  // Has to be updated on each change, or the controlled field would fall back to this first text
  // while somebody types.
  const [text, setText] = useState('ann.lee@example.test');
  return (
    <Samples>
      <Sample name="Empty">
        <ZelTextInput style={styles.field} placeholder="E-Mail" placeholderTextColor={Colors.TERTIARY_400} />
      </Sample>
      <Sample name="Filled">
        <ZelTextInput style={styles.field} accessibilityLabel="E-Mail" value={text} onChangeText={setText} />
      </Sample>
      <Sample name="Masked">
        <ZelTextInput style={styles.field} accessibilityLabel="Passwort" secureTextEntry defaultValue="television" />
      </Sample>
    </Samples>
  );
}

/**
 * The first dot shows the component's default size and colour, the second one overrides both.
 * Likewise the ratings in the list use their default colours, while the single 16 brings its own.
 * The touchables contain just an icon, so each carries its type as the accessible name; "as const"
 * keeps the three strings as the literal types that the component's prop expects.
 */
const Badges = () => (
  <Samples>
    <Sample name="Dots">
      <View style={styles.row}>
        <BadgeView style={{}} />
        <BadgeView style={{}} size={20} color={Colors.RED} />
      </View>
    </Sample>
    <Sample name="Age ratings">
      <View style={styles.row}>
        {['U', 'PG', '12', '15', '18'].map((rating) => (
          <AgeRatingBadge key={rating} ageRating={rating} size={24} fontSize={12} />
        ))}
        <AgeRatingBadge
          ageRating="16"
          size={24}
          fontSize={12}
          bgColor={Colors.NEUTRAL_TINT_200}
          textColor={Colors.TERTIARY_500}
        />
      </View>
    </Sample>
    <Sample name="Touchables: underlay, dimming, without feedback">
      <View style={styles.row}>
        {(['TouchableHighlight', 'TouchableOpacity', 'TouchableWithoutFeedback'] as const).map((type) => (
          <TouchableView key={type} type={type} onPress={pressed} accessibilityLabel={type}>
            <Image source={Images.icons.cross} />
          </TouchableView>
        ))}
      </View>
    </Sample>
  </Samples>
);

/**
 * Shows both widths from SpinnerConstants: the small one beside a text, where it has to line up
 * with the line, and the one for a full screen.
 */
const Spinner = () => (
  <Samples>
    <Sample name="In a row">
      <View style={styles.row}>
        <SpinnerAnimationView width={SpinnerConstants.WIDTH.ROW} />
        <ZelText style={styles.text}>{getLabel('offline.alert.try_again')}</ZelText>
      </View>
    </Sample>
    <Sample name="Full screen">
      <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} />
    </Sample>
  </Samples>
);

/**
 * Common to the tile with a picture and the one without, so that the badge can be compared at the
 * same place over both: 8 from the bottom and from the right.
 */
const badge = { size: 16, fontSize: 9, opacity: 0.5, positionStyles: { bottom: 8, right: 8 } };

/**
 * An empty source has no uri, which leads to the placeholder: an image in one sample, a plain
 * colour in the other. The last sample sets a width alone, so its height has to come from the
 * loaded picture. In the address of the channel's logo, {width} and {height} have no dollar sign
 * and stay in the string as placeholders for ChannelImage, whereas the origin is filled in here.
 */
const Pictures = () => (
  <Samples>
    <Sample name="A programme: gradient, age rating, progress, channel">
      <ImageWithPlaceholder
        addGradient
        source={picture('salt-and-cedar')}
        placeholderImage={Images.placeholder.grid.landscape}
        style={styles.tile}
        testID="loaded"
      >
        <AgeRatingBadge ageRating="12" {...badge} />
      </ImageWithPlaceholder>
      <View style={{ width: 240, marginBottom: 8 }}>
        <ProgressBar data={{ progress: 0.4, durationMinutes: 118 }} testID="my_tv_progress_bar" />
      </View>
      <ChannelImage
        imageSource={{ uri: `${location.origin}/images/logo/QOR Drama-dark/{width}/{height}` }}
        width={300}
        height={14}
        style={{ width: 120 }}
      />
    </Sample>
    <Sample name="No picture">
      <ImageWithPlaceholder
        source={{}}
        placeholderImage={Images.placeholder.grid.landscape}
        style={styles.tile}
        testID="missing"
      >
        <AgeRatingBadge ageRating="12" {...badge} />
      </ImageWithPlaceholder>
    </Sample>
    <Sample name="No picture, coloured">
      <ImageWithPlaceholder
        coloredPlaceHolder
        source={{}}
        placeholderStyle={{ flex: 1, backgroundColor: Colors.TERTIARY_200 }}
        style={styles.tile}
      />
    </Sample>
    <Sample name="Height from the picture's proportions">
      <ImageWithPlaceholder source={picture('eleven-minutes-late', 'portrait')} style={{ width: 120 }} />
    </Sample>
  </Samples>
);

/**
 * Props that both iOS bars share. They are spread first, so that a sample can add to them or
 * override them. The type is the full set of props, not a partial one, so a newly required prop
 * has to be added here.
 */
const bar: ComponentProps<typeof NavigationBarViewIOS> = { backgroundColor: Colors.BLACK, onLeftButtonPress: pressed };

/**
 * Sample aligns its children to the left at their own width, so the bars are wrapped in a
 * stretching view to span the page. The long texts compete for the room on one bar, with a button
 * on either side of the title. The back button is shown outside any navigator: ThemeProvider
 * supplies the theme, and a plain object with navigate and goBack takes the place of the
 * navigation prop.
 */
const Bars = () => (
  <Samples>
    <Sample name="iOS">
      <View style={styles.wide}>
        <NavigationBarViewIOS
          {...bar}
          title={getLabel('data_privacy.label')}
          leftButtonTitle={getLabel('signin.done')}
        />
      </View>
    </Sample>
    <Sample name="iOS, long texts">
      <View style={styles.wide}>
        <NavigationBarViewIOS
          {...bar}
          title={LONG}
          leftButtonTitle="Schließen"
          rightButtonTitle="Zurücksetzen"
          onRightButtonPress={pressed}
        />
      </View>
    </Sample>
    <Sample name="Android">
      <View style={styles.wide}>
        <AndroidToolbar onBackPress={pressed}>
          <NavigationItem title={getLabel('signin.done')} onPress={pressed} />
        </AndroidToolbar>
      </View>
    </Sample>
    <Sample name="Stack header">
      <ThemeProvider value={DarkTheme}>
        <NavigationBackButton navigation={{ navigate: pressed, goBack: pressed }} title=" " />
      </ThemeProvider>
    </Sample>
  </Samples>
);

/**
 * A bundled image is a number in React Native, a remote one an object with a uri. The number has
 * to be tested first, because "in" throws on anything that is not an object. A group must not have
 * a member called uri, or it would count as an image itself.
 */
const isImage = (value: object | number): value is ImageSourcePropType => typeof value === 'number' || 'uri' in value;
/**
 * Walks nested groups down to the images and pairs each with its dotted path: placeholder, then
 * grid, then landscape give "placeholder.grid.landscape". flatMap removes one level of arrays,
 * hence the double brackets around a found pair; without them name and source would end up as
 * separate items. An empty group adds nothing.
 */
const leaves = (group: object, path = ''): [string, ImageSourcePropType][] =>
  Object.entries(group).flatMap(([name, value]: [string, object | number]) =>
    isImage(value) ? [[path + name, value]] : leaves(value, `${path}${name}.`),
  );

/**
 * Lists the images from the Images object itself, so a new one appears here without a change. The
 * invisible space after each dot in a name lets long paths break within the 96 wide cells.
 */
function AllImages() {
  // Takes the spinner out and passes on the rest; the underscore marks a value that is not used.
  const { spinner: _, ...images } = Images;
  return (
    <Samples>
      <View style={styles.row}>
        {leaves(images).map(([name, source]) => (
          <View key={name} style={styles.icon}>
            <Image source={source} resizeMode="contain" style={{ width: 48, height: 48 }} />
            <ZelText style={{ color: Colors.TERTIARY_500, fontSize: 9, textAlign: 'center' }}>
              {name.replaceAll('.', '.\u200b')}
            </ZelText>
          </View>
        ))}
      </View>
    </Samples>
  );
}

/**
 * The keys are visible names: the gallery registers each page as "Gallery/" and its key, so
 * renaming a component listed in short form changes its address too. They must also differ from
 * the names in the gallery's other groups, which are spread after this one and would replace an
 * equal key. AllImages is entered as Images, a name that the imported set already takes in this
 * module.
 */
export const kit: Record<string, ComponentType> = {
  Texts,
  Buttons,
  'Text fields': TextFields,
  Badges,
  Spinner,
  Pictures,
  Bars,
  Images: AllImages,
};
