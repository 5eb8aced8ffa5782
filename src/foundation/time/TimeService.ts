import { OttTimeService, type TimeRecord, type TimeServiceConfig } from '../../ott';
import { inBackground } from '../logObject';
import { orStandIn, type Patience } from '../patience';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';
import { AsyncStorageWrapper, STORAGE_KEY } from '../storage/AsyncStorageWrapper';

/** The device's clock, corrected by the service's. */
export class TimeService {
  private readonly config: TimeServiceConfig;
  private readonly client: ReturnType<typeof OttTimeService>;

  constructor({ endpoint }: { endpoint: string }) {
    this.config = { endpoints: { timeService: endpoint } };
    // One client for the life of the app: a second start-up keeps the correction of the first.
    this.client = OttTimeService.hasInstance()
      ? OttTimeService()
      : OttTimeService.createInstance({ request: ServiceLocator(ServiceTokens.REQUEST).buildGet() });
  }

  /** What an answer tells of the clock holds for later runs too, which may find no connection. */
  private async keepDifference<Result>(answer: Promise<Result>): Promise<Result> {
    const result = await answer;
    inBackground(AsyncStorageWrapper.setItem(STORAGE_KEY.CLOCK_DIFFERENCE, this.client.getOffset()), 'clock');
    return result;
  }

  /** Asks the service for its time. Until it answers the clock goes on as it is, and its time in seconds is given. */
  async initialise(patience?: Patience): Promise<TimeRecord | number> {
    const kept = await AsyncStorageWrapper.getItem(STORAGE_KEY.CLOCK_DIFFERENCE);
    if (typeof kept === 'number') this.client.restoreOffset(kept);
    const answer = this.keepDifference(this.client.getEpochTimeAndLocale(this.config));
    inBackground(answer, 'server time');
    return orStandIn<TimeRecord | number>(answer, async () => this.getEpochTime(), patience);
  }

  /** Whether the service has told its time in this run. Until then the device's clock may have been set anew. */
  isTold = (): boolean => this.client.isAnswered();

  /** Whole seconds. */
  getEpochTime = (): number => this.client.getEpochTimeFromOffset();
  /** Milliseconds, in steps of a whole second. */
  getEpochTimeMS = (): number => this.getEpochTime() * 1000;

  /** The country that the caller's address belongs to. It and the server's own time are asked for at every call. */
  getLocale = (): Promise<string> => this.keepDifference(this.client.getLocale(this.config));
  getServerEpochTime = (): Promise<number> => this.keepDifference(this.client.getEpochTime(this.config));
  /** Of the last answer, or of a new one when there was none. */
  getTimezone = (): Promise<string> => this.keepDifference(this.client.getTimezone(this.config));
}

const theService = () => ServiceLocator(ServiceTokens.TIME);
export const initialise = (patience?: Patience) => theService().initialise(patience);
export const getEpochTime = () => theService().getEpochTime();
/** The corrected clock in milliseconds. */
export const getEpochTimeMS = () => theService().getEpochTimeMS();
/** @public The country from which the device asks, such as "GB". */
export const getLocale = async () => theService().getLocale();
export const getServerEpochTime = async () => theService().getServerEpochTime();
export const getTimezone = async () => theService().getTimezone();
