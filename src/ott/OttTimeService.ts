import { defaultStatusCodeCheck } from './answers';
import { OttError } from './errors';
import type { RequestFunction } from './request';
import { singletonFromFactory } from './singleton';

export type TimeRecord = {
  /** In seconds. */
  epochTime: number;
  /** The country of the caller's network address. */
  locale: string;
  timezone: string;
  iso: string;
};

export type TimeServiceConfig = { endpoints?: { timeService?: string } };

type TimeServiceOptions = {
  request: RequestFunction;
  /** Device time minus server time. */
  offsetInSeconds?: number;
  /** Asked when a call names no endpoint. */
  defaultEndpoint?: string;
};

type TimeAnswer = {
  timestamp?: { epoch?: number | string; timezone: string; iso: string };
  geoip?: { 'country-code': string };
};

export class OttTimeServiceError extends OttError {
  override name = 'OttTimeServiceError';
}

/** The service's initialisation host. An example: a deployment puts its own here. */
export const TIME_ENDPOINT = 'https://init.qortv.example';

/** Seconds. */
const LONGEST_REQUEST = 60;

const deviceTime = () => Math.round(Date.now() / 1000);

export const OttTimeService = singletonFromFactory(
  ({ request, offsetInSeconds = 0, defaultEndpoint = TIME_ENDPOINT }: TimeServiceOptions) => {
    let offset = offsetInSeconds;
    let timezone: string | undefined;
    let isAnswered = false;

    async function getEpochTimeAndLocale(config?: TimeServiceConfig): Promise<TimeRecord> {
      const endpoint = config?.endpoints?.timeService || defaultEndpoint;
      const askedAt = deviceTime();
      const { body } = defaultStatusCodeCheck(await request(endpoint, { statusCodeCheck: false }));
      if (!body) throw new OttTimeServiceError('missing response body');
      const { timestamp, geoip } = body as TimeAnswer;
      const epochTime = Number(timestamp?.epoch);
      // Nothing is stored of an answer that lacks a part: the clock goes on as before.
      if (!timestamp || !geoip || !epochTime) throw new OttTimeServiceError('incomplete response body');
      timezone = timestamp.timezone;
      const arrivedAt = deviceTime();
      // A device that has slept meanwhile reads an old answer. What is known holds, unless even that refutes it by more
      // than whole seconds leave open.
      const hasSlept = arrivedAt - askedAt > LONGEST_REQUEST;
      const isRefuted = offset < askedAt - epochTime - 1 || offset > arrivedAt - epochTime + 1;
      if (!hasSlept || isRefuted) offset = arrivedAt - epochTime;
      isAnswered = true;
      return { epochTime, locale: geoip['country-code'], timezone, iso: timestamp.iso };
    }

    return {
      getEpochTimeAndLocale,
      getLocale: async (config?: TimeServiceConfig) => (await getEpochTimeAndLocale(config)).locale,
      /** The server's own value, not the corrected clock. */
      getEpochTime: async (config?: TimeServiceConfig) => (await getEpochTimeAndLocale(config)).epochTime,
      getTimezone: async (config?: TimeServiceConfig, forceRefresh = false) =>
        timezone && !forceRefresh ? timezone : (await getEpochTimeAndLocale(config)).timezone,
      /** The device clock, corrected by the last answer; in seconds. */
      getEpochTimeFromOffset: () => deviceTime() - offset,
      getOffset: () => offset,
      /** For the offset of an earlier run, which counts until there is an answer. */
      restoreOffset(kept: number) {
        if (!isAnswered) offset = kept;
      },
      isAnswered: () => isAnswered,
    };
  },
);
