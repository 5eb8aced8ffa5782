import type { StyleProp, TextStyle } from 'react-native';
import { getLabel } from '../labels/getLabel';
import { FONT_BOLD } from '../ui/fonts';
import { ZelText } from '../ui/ZelText';

const bold = { fontFamily: FONT_BOLD };

/** Answers whoever is new to a pass: for how long it is free. A trial of whole months has no number of days to tell. */
export function TrialLength({ days, style }: { days: number; style: StyleProp<TextStyle> }) {
  if (days <= 0) return <ZelText style={[style, bold]}>{getLabel('apple_pass.tagline.ft_not_possible')}</ZelText>;
  return (
    <ZelText style={style}>
      {getLabel('apple_pass.tagline.ft.prefix_v2')}
      <ZelText style={bold}>{` ${days} ${getLabel('apple_pass.tagline.ft.postfix_v2')}`}</ZelText>
    </ZelText>
  );
}
