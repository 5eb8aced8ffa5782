import { slice } from './slice';

export const ParentalControlActionTypes = {
  FETCH_PARENTAL_PIN_LOADING: 'parentalControl/FETCH_PARENTAL_PIN_LOADING',
  FETCH_PARENTAL_PIN_SUCCESS: 'parentalControl/FETCH_PARENTAL_PIN_SUCCESS',
  FETCH_PARENTAL_PIN_ERROR: 'parentalControl/FETCH_PARENTAL_PIN_ERROR',
  UPDATE_PIN_ATTEMPTS: 'parentalControl/UPDATE_PIN_ATTEMPTS',
  RESET_PIN_ATTEMPTS: 'parentalControl/RESET_PIN_ATTEMPTS',
} as const;

/** Of wrong PINs. The host counts them, and decides how long they lock the user out. */
type PinAttempts = Readonly<{ attempts: number; lockTimestamp: number }>;
export type ParentalControlState = PinAttempts &
  Readonly<{ hashedPin: string; minimumAgeRating: string; loading: boolean }>;
const initialState: ParentalControlState = {
  hashedPin: '',
  minimumAgeRating: '',
  loading: true,
  attempts: 0,
  lockTimestamp: 0,
};

export const parentalControl = slice(initialState, {
  [ParentalControlActionTypes.FETCH_PARENTAL_PIN_LOADING]: { loading: true },
  [ParentalControlActionTypes.FETCH_PARENTAL_PIN_SUCCESS]: (
    _,
    { hashedPin, rating }: { hashedPin: string; rating: string },
  ) => ({ loading: false, hashedPin, minimumAgeRating: rating }),
  [ParentalControlActionTypes.FETCH_PARENTAL_PIN_ERROR]: { loading: false, hashedPin: '', minimumAgeRating: '' },
  [ParentalControlActionTypes.UPDATE_PIN_ATTEMPTS]: (_, { attempts, lockTimestamp }: PinAttempts) => ({
    attempts,
    lockTimestamp,
  }),
  [ParentalControlActionTypes.RESET_PIN_ATTEMPTS]: { attempts: 0, lockTimestamp: 0 },
});

export const fetchParentalPinLoading = () => ({ type: ParentalControlActionTypes.FETCH_PARENTAL_PIN_LOADING });
export const fetchParentalPinSuccess = (hashedPin: string, rating: string) => ({
  type: ParentalControlActionTypes.FETCH_PARENTAL_PIN_SUCCESS,
  hashedPin,
  rating,
});
export const fetchParentalPinError = () => ({ type: ParentalControlActionTypes.FETCH_PARENTAL_PIN_ERROR });
export const updatePinAttempts = ({ attempts, lockTimestamp }: PinAttempts) => ({
  type: ParentalControlActionTypes.UPDATE_PIN_ATTEMPTS,
  attempts,
  lockTimestamp,
});
export const pinAttemptsReset = () => ({ type: ParentalControlActionTypes.RESET_PIN_ATTEMPTS });
