import { inBackground, logObject } from '../../foundation/logObject';
import { isEmpty } from '../../foundation/objects';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import {
  fetchParentalPinError,
  fetchParentalPinLoading,
  fetchParentalPinSuccess,
  pinAttemptsReset,
  updatePinAttempts,
} from '../../state/parentalControl';
import type { Thunk } from '../../state/store';
import { rememberUser, forCurrentUser } from '../currentUser';
import type { ParentalControlSettings } from '../../host/contract';
import { getParentalControlSettings } from './parentalControlSettings';

const { PARENTAL_PIN_ATTEMPTS, PARENTAL_PIN_LOCK_TIMESTAMP } = STORAGE_KEY;

/** Loads the age rating that needs the parental PIN, and the PIN's digest. Never fails. */
export const fetchParentalControlSettings = (): Thunk<Promise<void>> => async (dispatch) => {
  const isSameUser = rememberUser();
  dispatch(fetchParentalPinLoading());
  const settings = await getParentalControlSettings().catch(() => null);
  if (!isSameUser()) return;
  dispatch(
    settings && !isEmpty(settings)
      ? fetchParentalPinSuccess(settings.hashedPIN, settings.rating)
      : fetchParentalPinError(),
  );
};

/** For a start: the settings of the last time count until the platform has answered. Never fails. */
export const restoreParentalControlSettings = (): Thunk<Promise<void>> => async (dispatch) => {
  const keep = (stored: ParentalControlSettings | null) =>
    stored && !isEmpty(stored) && dispatch(fetchParentalPinSuccess(stored.hashedPIN, stored.rating));
  const restored = forCurrentUser(UserCredentialsStorage.getParentalControlSettings, keep);
  await restored.catch((error) => logObject(error, 'parental control'));
  await dispatch(fetchParentalControlSettings());
};

/** Restores the count of wrong PINs, and since when they lock the user out. */
export const initialisePinAttempts = (): Thunk<Promise<void>> => async (dispatch) => {
  const stored = await AsyncStorageWrapper.multiGet([PARENTAL_PIN_ATTEMPTS, PARENTAL_PIN_LOCK_TIMESTAMP]);
  dispatch(
    updatePinAttempts({
      attempts: Number(stored[PARENTAL_PIN_ATTEMPTS] ?? 0),
      lockTimestamp: Number(stored[PARENTAL_PIN_LOCK_TIMESTAMP] ?? 0),
    }),
  );
};

/** @public For whoever counts the wrong PINs: the next one is the first again. */
export const resetPinAttempts = (): Thunk<Promise<void>> => async (dispatch) => {
  const written = [PARENTAL_PIN_ATTEMPTS, PARENTAL_PIN_LOCK_TIMESTAMP].map((key) =>
    AsyncStorageWrapper.setItem(key, 0),
  );
  inBackground(Promise.all(written), 'wrong PINs');
  dispatch(pinAttemptsReset());
};
