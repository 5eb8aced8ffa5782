/*
 * Draws the consents of the sign-up: a switch for offers, and a switch for the terms with the
 * legal links below it. Both switches share SwitchRow but keep their values in different places.
 * The one for offers reads from and writes to the store, while the one for the terms holds its own
 * position and tells its parent of each change. Which texts and links appear depends on the labels
 * a country has.
 */
import { type ReactNode, useState } from 'react';
import { Switch, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { getLabel, hasLabel, type LabelKey } from '../../labels/getLabel';
import { setEmailOptInPreference } from '../../state/signUp';
import { useAppSelector } from '../../state/store';
import { Colors } from '../../ui/Colors';
import { FONT_LIGHT } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { createStyles } from '../../ui/styles';
import { ZelText } from '../../ui/ZelText';
import { LegalLink, type LegalLinkProps } from './LegalLink';

/**
 * In a row, 298 - 220 - 51 leaves 27 points between text and switch, which is the room that a
 * wider switch can take.
 */
const getStyles = createStyles(() => ({
  /** Switches are 51 points wide, and on some systems more. */
  row: { flexDirection: 'row', justifyContent: 'space-between', width: 298, marginTop: 24 },
  rowContent: { width: 220 },
  text: { color: Colors.WHITE, fontFamily: FONT_LIGHT, fontSize: 14 },
  switch: { width: 51, height: 31, marginTop: 3 },
  privacy: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 4, width: 298, marginTop: 18 },
  refund: { width: 298, paddingRight: 10 },
}));

/** Some countries have one text for the whole line, which is the link then. */
const splitText = (lead: LabelKey, link: LabelKey, whole: LabelKey): [string, string] =>
  hasLabel(link) ? [`${getLabel(lead)} `, getLabel(link)] : ['', getLabel(whole)];

/** The switch speaks the text beside it, which is hidden from screen readers. */
type RowProps = { children: ReactNode; spoken: string; value: boolean; onChange: (isOn: boolean) => void; id: string };

/**
 * Keeps no position of its own: the caller has to pass the new value back after onChange, or the
 * switch returns to the old one.
 */
function SwitchRow({ children, spoken, value, onChange, id }: RowProps) {
  const styles = getStyles();
  return (
    <View style={styles.row}>
      <View style={styles.rowContent}>{children}</View>
      <Switch
        style={styles.switch}
        value={value}
        onValueChange={onChange}
        trackColor={{ true: Colors.PRIMARY_300, false: Colors.TERTIARY_400 }}
        thumbColor={Colors.WHITE}
        {...identified(id, spoken)}
      />
    </View>
  );
}

/** Whether a new user wants to hear of offers. */
export function EmailOptIn() {
  const dispatch = useDispatch();
  // Kept in the store, so the choice is still there when this is mounted again.
  const wantsOffers = useAppSelector((state) => state.signUp.emailOptInPreference);
  // Its line breaks are made for one size of text.
  const text = getLabel('signup.terms.email.opt_in_preference').replace(/\s+/g, ' ');
  // The switch speaks the same cleaned text that is shown, so the two can't drift apart.
  return (
    <SwitchRow
      id="emailOptInSwitch"
      spoken={text}
      value={wantsOffers}
      onChange={(isOn) => dispatch(setEmailOptInPreference(isOn))}
    >
      <ZelText aria-hidden style={getStyles().text}>
        {text}
      </ZelText>
    </SwitchRow>
  );
}

/**
 * The navigation and the product are passed on untouched to both links.
 */
type Props = Pick<LegalLinkProps, 'navigate' | 'selectedProduct'> & {
  /** Whether the terms are agreed to, at each change. */
  onPress?: (isAgreed: boolean) => void;
  /** Where the switch starts. */
  isAgreed?: boolean;
};

/** What a new user agrees to. */
export function LegalMessage({ onPress, isAgreed = false, ...link }: Props) {
  // The prop is read on the first render only; a later change of it doesn't move the switch.
  const [isOn, setIsOn] = useState(isAgreed);
  const styles = getStyles();
  const { HEXO_TERMS_OF_USE_URL, HEXO_DATA_PRIVACY_URL } = getHexoConfig();
  // With a separate link label, the lead ends in a space, so that lead and link read as one
  // sentence when joined for the switch. Without one, the lead is empty and isn't drawn.
  const [agree, terms] = splitText('signup.terms.optin.text1', 'signup.terms.optin.text2', 'signup.terms.optin.text');
  // The space after this lead is trimmed when shown, since the row's columnGap of 4 already parts
  // it from the link.
  const [read, privacy] = splitText(
    'signup.terms.privacy.cta1',
    'signup.terms.privacy.cta2',
    'signup.terms.privacy.cta',
  );
  // Of the terms, only the lead is hidden from screen readers. The link beside it stays within
  // reach, as it has to be opened on its own.
  return (
    <>
      <SwitchRow
        id="termsSwitch"
        spoken={agree + terms}
        value={isOn}
        onChange={(position) => {
          // Moves the switch itself; onPress is optional, so the position can't depend on a parent
          // storing it.
          setIsOn(position);
          onPress?.(position);
        }}
      >
        {agree !== '' && (
          <ZelText aria-hidden style={styles.text}>
            {agree}
          </ZelText>
        )}
        <LegalLink {...link} label={terms} endpoint={HEXO_TERMS_OF_USE_URL} />
      </SwitchRow>
      <View style={styles.privacy}>
        {read !== '' && <ZelText style={styles.text}>{read.trim()}</ZelText>}
        <LegalLink {...link} label={privacy} endpoint={HEXO_DATA_PRIVACY_URL} />
        {hasLabel('signup.terms.privacy.cta4') && (
          <ZelText style={styles.text}>{getLabel('signup.terms.privacy.cta4')}</ZelText>
        )}
      </View>
      {hasLabel('signup.terms.privacy.cta5') && (
        <ZelText style={[styles.text, styles.refund]}>{getLabel('signup.terms.privacy.cta5')}</ZelText>
      )}
    </>
  );
}
