import { getCurrentInstant } from '../foundation/time/DateUtil';
import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { isRecord } from '../foundation/objects';
import type { CollectionGroupRail, PollingIntervalMap } from '../host/records/catalogue';
import { ContentConstants } from './ContentConstants';

const MINUTE = 60_000;
const NEVER = -1;

const { EVENT_STAGES, LINKID_LIVE } = ContentConstants;

/** Times are in milliseconds. */
export const PollingIntervalConstants = {
  RAIL_LIVE_KEY: `RAIL/${LINKID_LIVE}`,
  RAIL_LIVE_INTERVAL: MINUTE,
  SLE_POLLING: {
    /** Of events that are still to come. */
    VALID_EVENT_STAGES: [EVENT_STAGES.UPCOMING, EVENT_STAGES.DELAYED] as unknown[],
    /** The first whose bound the time left is below. */
    INTERVAL_RANGES: [
      { below: 10 * MINUTE, interval: MINUTE },
      { below: 60 * MINUTE, interval: 5 * MINUTE },
      { below: Number.MAX_SAFE_INTEGER, interval: NEVER },
    ],
  },
} as const;
const { RAIL_LIVE_KEY, RAIL_LIVE_INTERVAL, SLE_POLLING } = PollingIntervalConstants;

/** How soon a page of rails is to be asked for again. */
export function resolvePollingIntervalMap(rails: readonly Partial<CollectionGroupRail>[]): PollingIntervalMap {
  const isLive = rails.some(({ attributes, data }) => attributes?.linkId === LINKID_LIVE && data?.length);
  const now = getCurrentInstant();
  const timesLeft = rails
    .flatMap(({ data }) => data ?? [])
    .filter((item) => isRecord(item) && item.type === HexoConstants.NodeTypes.ASSET.SLE)
    .map((item) => item as { eventStage?: string | null; offerEndTime?: number | null })
    .filter(({ eventStage }) => SLE_POLLING.VALID_EVENT_STAGES.includes(eventStage))
    .map(({ offerEndTime }) => (offerEndTime ?? 0) - now);
  const timeLeft = Math.min(...timesLeft);
  return {
    [RAIL_LIVE_KEY]: isLive ? RAIL_LIVE_INTERVAL : NEVER,
    'ASSET/SLE': SLE_POLLING.INTERVAL_RANGES.find(({ below }) => timeLeft < below)?.interval ?? NEVER,
  };
}
