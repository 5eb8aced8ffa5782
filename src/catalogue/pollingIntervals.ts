import { getCurrentInstant } from '../foundation/time/DateUtil';
import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { isRecord } from '../foundation/objects';
import type { CollectionGroupRail, PollingIntervalMap } from '../host/records/catalogue';
import { ContentConstants } from './ContentConstants';

const MINUTE = 60_000;
const NEVER = -1;

const { EVENT_STAGES, LINKID_LIVE } = ContentConstants;
const STAGES_TO_COME: unknown[] = [EVENT_STAGES.UPCOMING, EVENT_STAGES.DELAYED];

function singleEventInterval(timeLeft: number): number {
  if (timeLeft < 10 * MINUTE) return MINUTE;
  return timeLeft < 60 * MINUTE ? 5 * MINUTE : NEVER;
}

/** How soon a page of rails is to be asked for again. */
export function resolvePollingIntervalMap(rails: readonly Partial<CollectionGroupRail>[]): PollingIntervalMap {
  const isLive = rails.some(({ attributes, data }) => attributes?.linkId === LINKID_LIVE && data?.length);
  const now = getCurrentInstant();
  const timesLeft = rails
    .flatMap(({ data }) => data ?? [])
    .filter((item) => isRecord(item) && item.type === HexoConstants.NodeTypes.ASSET.SLE)
    .map((item) => item as { eventStage?: string | null; offerEndTime?: number | null })
    .filter(({ eventStage }) => STAGES_TO_COME.includes(eventStage))
    .map(({ offerEndTime }) => (offerEndTime ?? 0) - now);
  return { 'RAIL/LIVE': isLive ? MINUTE : NEVER, 'ASSET/SLE': singleEventInterval(Math.min(...timesLeft)) };
}
