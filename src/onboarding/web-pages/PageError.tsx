import { getLabel } from '../../labels/getLabel';
import { AnnouncedText } from '../../ui/AnnouncedText';
import { Colors } from '../../ui/Colors';
import { createStyles } from '../../ui/styles';

const getStyles = createStyles(() => ({
  error: { padding: 24, color: Colors.TERTIARY_500, fontSize: 16, textAlign: 'center' },
}));

/** Stands for a web page that can't be had. */
export const PageError = () => (
  <AnnouncedText style={getStyles().error}>{getLabel('myaccount.generic_error')}</AnnouncedText>
);
