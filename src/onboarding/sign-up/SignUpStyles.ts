import { Colors } from '../../ui/Colors';
import { FONT_BOLD, FONT_LIGHT, FONT_REGULAR } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';

/** Of the fields, and of all that lines up with them. */
const WIDTH = 288;

/** By how much forms stand above the middle of their room. */
export const FORM_LIFT = 75;

/** The look that the forms of the sign-up share. */
export const getFormStyles = createStyles(({ isTablet }) => ({
  background: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
  formView: { alignItems: 'center', paddingBottom: 24 },
  button: { width: WIDTH, marginTop: 24, borderRadius: 6, backgroundColor: Colors.PRIMARY_300 },
  fieldContainer: {
    width: WIDTH,
    marginTop: 16,
    borderRadius: 5,
    backgroundColor: Colors.WHITE,
    overflow: 'hidden',
  },
  fieldInError: { borderWidth: 2, borderColor: Colors.ALERTS_ERROR },
  textInput: { height: 44, paddingLeft: 10, color: Colors.BLACK, fontFamily: FONT_REGULAR, fontSize: 16 },
  fieldValidationContainer: { width: WIDTH, marginTop: 16, borderRadius: 6, backgroundColor: Colors.ALERTS_ERROR },
  fieldValidationError: {
    paddingTop: 5,
    paddingHorizontal: 12,
    paddingBottom: 6,
    color: Colors.WHITE,
    fontFamily: FONT_BOLD,
    fontSize: 14,
  },
  genericValidationContainer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: WIDTH,
    marginTop: 16,
    borderRadius: 6,
    backgroundColor: Colors.ALERTS_ERROR,
  },
  genericValidationError: {
    width: 228,
    paddingLeft: 12,
    paddingVertical: 11,
    color: Colors.WHITE,
    fontFamily: FONT_BOLD,
    fontSize: 14,
  },
  questionLabel: {
    width: isTablet ? 299 : WIDTH,
    paddingBottom: 12,
    color: Colors.WHITE,
    fontFamily: FONT_LIGHT,
    fontSize: 26,
    textAlign: 'center',
  },
  visibilityButton: { position: 'absolute', top: 13 },
  visibilityText: { color: Colors.BLACK, fontFamily: FONT_REGULAR, fontSize: 12 },
  fieldIcon: { position: 'absolute', top: 10, right: 10, width: 24, height: 24 },
  genericIcon: { width: 24, height: 24, marginRight: 10 },
  /** Under the field for a new password. */
  requirements: {
    width: 280,
    marginTop: 12,
    color: Colors.WHITE,
    fontFamily: FONT_LIGHT,
    fontSize: 14,
    textAlign: 'center',
  },
}));

/** What typed text leaves free at its right end: for the icon of a checked field, and for the switch of a password. */
export function getInputPadding(validated: boolean, password: boolean): number {
  if (validated) return password ? 80 : 40;
  return password ? 44 : 0;
}
