import { Colors } from './Colors';
import { FONT_REGULAR } from './fonts';
import { createStyles } from './styles';

/** The opacity of a text while it is pressed. */
export const PRESS_TEXT_OPACITY = 0.3;

/** The text links of the sign-in screens. */
export const getLinkStyles = createStyles(() => ({
  linkText: {
    marginBottom: 16,
    paddingTop: 10,
    color: Colors.WHITE,
    fontFamily: FONT_REGULAR,
    fontSize: 16,
    textAlign: 'center',
    textDecorationLine: 'underline',
  },
}));
