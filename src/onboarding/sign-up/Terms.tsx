import type { ReactNode } from 'react';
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
import { LegalLink } from './LegalLink';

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
const splitText = (lead: LabelKey, link: LabelKey, whole: LabelKey): [string, LabelKey] =>
  hasLabel(link) ? [`${getLabel(lead)} `, link] : ['', whole];

/** The switch speaks the text beside it, which is hidden from screen readers. */
type RowProps = { children: ReactNode; spoken: string; value: boolean; onChange: (isOn: boolean) => void; id: string };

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

type Props = {
  isAgreed: boolean;
  onAgreedChange: (isAgreed: boolean) => void;
  navigate: (route: 'WebViewScreen', parameters: object) => void;
};

/** What a new user agrees to, and whether he wants to hear of offers. */
export function Terms({ isAgreed, onAgreedChange, navigate }: Props) {
  const dispatch = useDispatch();
  const wantsOffers = useAppSelector((state) => state.signUp.emailOptInPreference);
  const styles = getStyles();
  const { HEXO_TERMS_OF_USE_URL, HEXO_DATA_PRIVACY_URL } = getHexoConfig();
  // Its line breaks are made for one size of text.
  const optIn = getLabel('signup.terms.email.opt_in_preference').replace(/\s+/g, ' ');
  const [agree, terms] = splitText('signup.terms.optin.text1', 'signup.terms.optin.text2', 'signup.terms.optin.text');
  const [read, privacy] = splitText(
    'signup.terms.privacy.cta1',
    'signup.terms.privacy.cta2',
    'signup.terms.privacy.cta',
  );
  return (
    <>
      <SwitchRow
        id="emailOptInSwitch"
        spoken={optIn}
        value={wantsOffers}
        onChange={(isOn) => dispatch(setEmailOptInPreference(isOn))}
      >
        <ZelText aria-hidden style={styles.text}>
          {optIn}
        </ZelText>
      </SwitchRow>
      <SwitchRow id="termsSwitch" spoken={agree + getLabel(terms)} value={isAgreed} onChange={onAgreedChange}>
        {agree !== '' && (
          <ZelText aria-hidden style={styles.text}>
            {agree}
          </ZelText>
        )}
        <LegalLink label={terms} endpoint={HEXO_TERMS_OF_USE_URL} navigate={navigate} />
      </SwitchRow>
      <View style={styles.privacy}>
        {read !== '' && <ZelText style={styles.text}>{read.trim()}</ZelText>}
        <LegalLink label={privacy} endpoint={HEXO_DATA_PRIVACY_URL} navigate={navigate} />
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
