import { useEffect } from 'react';
import { getLabel } from '../../labels/getLabel';
import { announce } from '../../ui/announce';
import { Colors } from '../../ui/Colors';
import { createStyles } from '../../ui/styles';
import { ZelText } from '../../ui/ZelText';

const getStyles = createStyles(() => ({
  error: { padding: 24, color: Colors.TERTIARY_500, fontSize: 16, textAlign: 'center' },
}));

/** Stands for a web page that can't be had. */
export function PageError() {
  const text = getLabel('myaccount.generic_error');
  useEffect(() => announce(text), [text]);
  return <ZelText style={getStyles().error}>{text}</ZelText>;
}
