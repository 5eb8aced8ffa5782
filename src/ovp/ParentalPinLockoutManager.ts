// Offered beside the video platform's clients: in the app it is the host that counts wrong PINs.
import { type Answer, isSuccess, OttError, singleton } from '../ott';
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

  constructor(config: LockoutConfig) {
    if (!config.entries || !config.duration || !config.deviceStorage) throw new Error('Missing configuration');
    this.config = config;
  }

  setUserId(userUniqueId: string): void {
    this.userId = userUniqueId;
  }

  /** Also for a lock without a time, which only `resetPinAttempts` ends. */
  async isLockedOut(): Promise<boolean> {
    const [attempts, isExpired] = await Promise.all([this.getNormalizedWrongAttempts(), this.isLockoutTimeExpired()]);
    return attempts >= this.config.entries && !isExpired;
  }

  async resetPinAttempts(): Promise<void> {
    await Promise.all([
      this.write(INVALID_PIN_ATTEMPTS_KEY, 0),
      this.config.deviceStorage.removeItem(this.keyOf(PIN_LOCKOUT_TIME_KEY)),
    ]);
  }

  /** Gives a successful answer back. Every other one throws, and says whether the user is locked out now. */
  async requestWithParentalPinLockout(request: Promise<Answer>, parentalControlPin?: string): Promise<Answer> {
    const answer = await request;
    const hasPassed = isSuccess(answer.status) || answer.status === 302 || answer.status === 304;
    if (hasPassed && !parentalControlPin) return answer;
    if (!this.userId) throw new Error('User ID has not been set');
    if (!hasPassed) throw await this.judge(answer);
    if (!(await this.isLockedOut())) await this.resetPinAttempts();
    return answer;
  }

  private async judge(answer: Answer): Promise<LockoutError> {
    const isWrongPin = (answer.body as { errorCode?: string } | null)?.errorCode === OVPConstants.INVALID_PIN;
    if (isWrongPin) await this.countWrongPin();
    const attempts = await this.getNormalizedWrongAttempts();
    return (await this.isLockedOut())
      ? new OVPErrorWithUserLockedOut(answer, attempts)
      : new OVPErrorWithUserNotLockedOut(answer, attempts);
  }

  private async countWrongPin(): Promise<void> {
    if (await this.isLockoutTimeExpired()) await this.resetPinAttempts();
    const attempts = (await this.getNormalizedWrongAttempts()) + 1;
    await this.write(INVALID_PIN_ATTEMPTS_KEY, attempts);
    // Later wrong PINs don't make the lockout longer.
    if (attempts === this.config.entries) await this.write(PIN_LOCKOUT_TIME_KEY, Date.now());
  }

  private async isLockoutTimeExpired(): Promise<boolean> {
    const lockedAt = await this.read(PIN_LOCKOUT_TIME_KEY);
    return lockedAt > 0 && Date.now() >= lockedAt + parseInt(String(this.config.duration), 10) * 1000;
  }

  private getNormalizedWrongAttempts = () => this.read(INVALID_PIN_ATTEMPTS_KEY);

  private keyOf = (name: string) => `${this.userId}_${name}`;
  private read = async (name: string) =>
    parseInt((await this.config.deviceStorage.getItem(this.keyOf(name))) ?? '', 10) || 0;
  private write = (name: string, value: number) => this.config.deviceStorage.setItem(this.keyOf(name), String(value));
}

export const ParentalPinLockoutManager = singleton(PinLockout);
