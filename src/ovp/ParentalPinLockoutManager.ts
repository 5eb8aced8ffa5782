// Offered beside the video platform's clients: in the app it is the host that counts wrong PINs.
import { type Answer, getErrorCode, isSuccess, OttError, singleton } from '../ott';
import { OVPConstants } from './OVPConstants';

export const INVALID_PIN_ATTEMPTS_KEY = 'invalidParentalPinAttempts';
export const PIN_LOCKOUT_TIME_KEY = 'parentalPinLockoutTime';

type LockoutConfig = {
  /** How many wrong PINs lock the user out. */
  entries: number;
  /** Seconds. */
  duration: number | string;
  deviceStorage: {
    getItem(key: string): Promise<string | null | undefined>;
    setItem(key: string, text: string): Promise<unknown>;
    removeItem(key: string): Promise<unknown>;
  };
};

class LockoutError extends OttError {
  response: Answer;
  invalidParentalPinAttempts: number;

  constructor(response: Answer, attempts: number) {
    super();
    this.response = response;
    this.invalidParentalPinAttempts = attempts;
  }
}
export class OVPErrorWithUserLockedOut extends LockoutError {
  override name = 'OVPErrorWithUserLockedOut';
}
export class OVPErrorWithUserNotLockedOut extends LockoutError {
  override name = 'OVPErrorWithUserNotLockedOut';
}

/**
 * Counts each user's wrong parental PINs on this device, and locks the user out for a while when there are too many.
 * It judges answers and stops no request: a correct PIN passes during a lockout too, and changes nothing.
 */
class PinLockout {
  private readonly config: LockoutConfig;
  private userId = '';

  constructor(config?: LockoutConfig | null) {
    if (!config?.entries || !config.duration || !config.deviceStorage) throw new Error('Missing configuration');
    this.config = config;
  }

  setUserId(userUniqueId: string): void {
    this.userId = userUniqueId;
  }

  /** The values of the current user. */
  setDeviceStorageItem = (name: string, value: number) =>
    this.config.deviceStorage.setItem(this.keyOf(name), String(value));
  removeDeviceStorageItem = (name: string) => this.config.deviceStorage.removeItem(this.keyOf(name));
  /** NaN when there is no number. */
  getDeviceStorageItem = async (name: string): Promise<number> =>
    parseInt((await this.config.deviceStorage.getItem(this.keyOf(name))) ?? '', 10);

  getNormalizedWrongAttempts = async () => (await this.getDeviceStorageItem(INVALID_PIN_ATTEMPTS_KEY)) || 0;

  async isLockoutTimeExpired(): Promise<boolean> {
    const lockedAt = await this.getDeviceStorageItem(PIN_LOCKOUT_TIME_KEY);
    // Either way: the clock can have been years ahead when it locked, and set right since.
    return lockedAt > 0 && Math.abs(Date.now() - lockedAt) >= parseInt(String(this.config.duration), 10) * 1000;
  }

  isMaxAttemptsExceeded = async () => (await this.getNormalizedWrongAttempts()) >= this.config.entries;

  isInvalidPinError = (response: Answer) => getErrorCode(response) === OVPConstants.INVALID_PIN;

  /** Also for a lock without a time, which only `resetPinAttempts` ends. */
  async isLockedOut(): Promise<boolean> {
    const [isExceeded, isExpired] = await Promise.all([this.isMaxAttemptsExceeded(), this.isLockoutTimeExpired()]);
    return isExceeded && !isExpired;
  }

  async resetPinAttempts(): Promise<void> {
    await Promise.all([
      this.setDeviceStorageItem(INVALID_PIN_ATTEMPTS_KEY, 0),
      this.removeDeviceStorageItem(PIN_LOCKOUT_TIME_KEY),
    ]);
  }

  throwIfUserStateIsNotSet(): void {
    if (!this.userId) throw new Error('User ID has not been set');
  }

  /** Gives a successful answer back. Every other one throws, and says whether the user is locked out now. */
  async throwInvalidPin(response: Answer): Promise<Answer> {
    if (isSuccess(response.status) || response.status === 302 || response.status === 304) return response;
    this.throwIfUserStateIsNotSet();
    if (this.isInvalidPinError(response)) await this.countWrongPin();
    const attempts = await this.getNormalizedWrongAttempts();
    throw (await this.isLockedOut())
      ? new OVPErrorWithUserLockedOut(response, attempts)
      : new OVPErrorWithUserNotLockedOut(response, attempts);
  }

  async resetPinAttemptsWhenNotLockedOut(): Promise<void> {
    this.throwIfUserStateIsNotSet();
    if (!(await this.isLockedOut())) await this.resetPinAttempts();
  }

  async requestWithParentalPinLockout(request: Promise<Answer>, parentalControlPin?: string | null): Promise<Answer> {
    const answer = await this.throwInvalidPin(await request);
    if (parentalControlPin) await this.resetPinAttemptsWhenNotLockedOut();
    return answer;
  }

  private async countWrongPin(): Promise<void> {
    if (await this.isLockoutTimeExpired()) await this.resetPinAttempts();
    const attempts = (await this.getNormalizedWrongAttempts()) + 1;
    await this.setDeviceStorageItem(INVALID_PIN_ATTEMPTS_KEY, attempts);
    // Later wrong PINs don't make the lockout longer.
    if (attempts === this.config.entries) await this.setDeviceStorageItem(PIN_LOCKOUT_TIME_KEY, Date.now());
  }

  private keyOf = (name: string) => `${this.userId}_${name}`;
}

export const ParentalPinLockoutManager = singleton(PinLockout);
