import { listOf, recordsOf } from '../../foundation/arrays';
import { getCurrentEpoch } from '../../foundation/time/DateUtil';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { ottHeaders } from '../../foundation/requests/HeadersUtil';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { getLanguageSync } from '../../foundation/documents/LanguageService';
import { logObject } from '../../foundation/logObject';
import { PATIENCE } from '../../foundation/patience';
import { requestWrapper } from '../../foundation/requests/RequestWrapperService';
import { mergePPT, TerritoryUtils } from '../../foundation/TerritoryUtils';
import type {
  ChannelRecord,
  LinkedChannel,
  LiveEventRecord,
  LiveListingRecord,
  WatchLiveRecord,
} from '../../host/records/catalogue';
import { adaptEach } from '../adapters/adaptEach';
import { getChannelLogoImages, getChannelLogoUrl, getStringFromNumber } from '../adapters/AdapterUtils';
import { noDataError } from '../client/errors';
import { requestNode } from '../client/HexoService';
import type { CmsNode } from '../nodes';
import { pageContext } from '../PageContext';
import { adaptLiveAsset, adaptWatchLiveAsset } from './WatchLiveAdapter';
import {
  isEventInTheFollowing24Hours,
  replacePlaceholderWithCurrentDate,
  replacePlaceholderWithDateForTomorrow,
} from './WatchLiveUtil';

const { ChannelLogoTypeKeys, SectionNavigationTypes } = HexoConstants;

// Channels

export function getLinkedHDChannel({ attributes }: CmsNode): { linkedHDChannel: LinkedChannel } | null {
  const channel = listOf(attributes?.linkedServiceKeys).find((sibling) => sibling?.formatType === 'HD');
  if (!channel) return null;
  return {
    linkedHDChannel: {
      serviceKey: getStringFromNumber(channel.serviceKey),
      channelName: channel.channelName ?? null,
      channelImageUrl: getChannelLogoUrl(ChannelLogoTypeKeys.LIGHT, channel.logo),
      channelImageUrlAlt: getChannelLogoUrl(ChannelLogoTypeKeys.DARK, channel.logo),
    },
  };
}

function adaptChannel(node: CmsNode): ChannelRecord {
  const { attributes } = node;
  return {
    serviceKey: getStringFromNumber(attributes?.serviceKey),
    nowAndNextUrl: attributes?.nowAndNextApi ?? null,
    scheduleUrl: attributes?.scheduleApi ?? null,
    channelName: attributes?.channelName ?? null,
    channelLogoStyle: attributes?.logoStyle ?? null,
    classification: listOf(attributes?.classification)[0] ?? null,
    sectionNavigation: attributes?.sectionNavigation ?? null,
    contentSegments: listOf(attributes?.contentSegments),
    ...getChannelLogoImages(node),
    ...getLinkedHDChannel(node),
  };
}

/** None when the list can't be had. */
async function fetchChannels(selector: string): Promise<ChannelRecord[]> {
  try {
    const { HEXO_CHANNELS_URL, HEXO_CHANNELS_PARAMS } = getHexoConfig();
    const parameters = Object.entries(HEXO_CHANNELS_PARAMS ?? {}).map(([name, value]) => `&${name}=${value}`);
    const nodes: unknown = await requestNode(`${HEXO_CHANNELS_URL}?${selector}${parameters.join('')}`);
    return adaptEach(nodes as CmsNode[], adaptChannel);
  } catch (error) {
    logObject(error, 'channels');
    return [];
  }
}

/** How the service calls a section in its list of channels. */
export const getChannelName = (sectionNavigation: string): string =>
  sectionNavigation === SectionNavigationTypes.SPORTS
    ? TerritoryUtils.select<string>({ DE: 'SPORT', default: sectionNavigation })
    : sectionNavigation;

const fetchChannelsOfSection = (sectionNavigation: string) =>
  fetchChannels(`section=${encodeURIComponent(getChannelName(sectionNavigation))}`);

// A channel's tile shows a still of its programme, in every section.
export const getChannelsForSection = async (sectionNavigation: string): Promise<ChannelRecord[]> =>
  (await fetchChannelsOfSection(sectionNavigation)).map((channel) => ({
    ...channel,
    promo: true,
    renderHint: 'landscape',
  }));

// Now and next

async function fetchSchedule(url: string): Promise<unknown> {
  const headers = ottHeaders({ withPrefix: true, language: getLanguageSync() });
  return (await requestWrapper(url, { headers })).body;
}

/** Nothing for a channel whose programmes can't be had: it is shown without them. */
async function fetchNowAndNext({ nowAndNextUrl }: WatchLiveRecord): Promise<Partial<WatchLiveRecord> | undefined> {
  if (!nowAndNextUrl) return undefined;
  try {
    const { nowNext } = (await fetchSchedule(nowAndNextUrl)) as { nowNext: Partial<WatchLiveRecord>[] };
    return nowNext[0];
  } catch (error) {
    logObject(error, 'now and next');
    return undefined;
  }
}

/** Waits for every channel; for a silent one not long after the others, which it keeps from being shown. */
function addNowAndNext(channels: readonly WatchLiveRecord[]): Promise<WatchLiveRecord[]> {
  const records = [...channels];
  return new Promise((resolve) => {
    let patience: ReturnType<typeof setTimeout> | undefined;
    const add = async (channel: WatchLiveRecord, place: number) => {
      const nowAndNext = await fetchNowAndNext(channel);
      if (!nowAndNext) return;
      records[place] = { ...channel, ...nowAndNext };
      clearTimeout(patience);
      patience = setTimeout(() => resolve([...records]), PATIENCE.channel);
    };
    void Promise.all(channels.map(add)).then(() => {
      clearTimeout(patience);
      resolve(records);
    });
  });
}

async function getWatchLive(channels: WatchLiveRecord[]): Promise<WatchLiveRecord[]> {
  const records = await addNowAndNext(channels);
  const now = getCurrentEpoch();
  const page = pageContext();
  return adaptEach(records, (record) => adaptWatchLiveAsset(record, now, page));
}

async function getWatchLiveOfChannels(channels: ChannelRecord[]): Promise<WatchLiveRecord[]> {
  if (channels.length === 0) throw noDataError();
  return getWatchLive(
    channels.map(({ scheduleUrl: _, channelLogoPDPHeightPercentage: _height, ...channel }) => channel),
  );
}

/** `shouldUseOverride`: the market may show another section's channels here. So far none does. */
export const getSectionValue = (sectionNavigation: string, shouldUseOverride = false): string =>
  shouldUseOverride ? mergePPT({ default: { sectionNavigation } }).sectionNavigation : sectionNavigation;

export const getWatchLiveForSection = async (
  sectionNavigation: string,
  shouldUseOverride = false,
): Promise<WatchLiveRecord[]> =>
  getWatchLiveOfChannels(await fetchChannelsOfSection(getSectionValue(sectionNavigation, shouldUseOverride)));

/** @public A section's channels as it names them itself, whatever the market shows there. */
export const getNowNextForSection = (sectionNavigation: string): Promise<WatchLiveRecord[]> =>
  getWatchLiveForSection(sectionNavigation);

export const getWatchLiveForClassification = async (classification: string): Promise<WatchLiveRecord[]> =>
  getWatchLiveOfChannels(await fetchChannels(`classification=[${encodeURIComponent(classification)}]`));

/** The key can come from a link, which anybody may have written: what follows the key itself is dropped. */
export async function getWatchLiveForServiceKey(serviceKey?: string | null): Promise<WatchLiveRecord[]> {
  const [key] = /^[\w-]*/.exec(serviceKey ?? '')!;
  return getWatchLiveOfChannels(key ? await fetchChannels(`serviceKey=${encodeURIComponent(key)}`) : []);
}

/** Always one record. */
export const getWatchLiveChannel = (nowAndNextUrl: string | null, classification: string): Promise<WatchLiveRecord[]> =>
  getWatchLive([{ nowAndNextUrl, classification }]);

/** What is on air on each channel of a section. */
export async function getWatchLiveNowListings(sectionNavigation: string): Promise<LiveListingRecord[]> {
  const records = await getWatchLiveForSection(sectionNavigation, true);
  return records
    .map(({ now, next, nowAndNextUrl, channelName }) => ({
      ...now,
      next,
      nowAndNextUrl,
      channelName,
      sectionNavigation,
    }))
    .filter(({ serviceKey }) => serviceKey);
}

/** The same, with the rail that it is for. */
export const getWatchLiveNowListingsForRails = async (sectionNavigation: string, railIdentifier: string) => ({
  nowNextData: await getWatchLiveNowListings(sectionNavigation),
  railIdentifier,
  sectionNavigation: getSectionValue(sectionNavigation, true),
});

// Guide

/** What the schedule's address gives for one day. */
type DaySchedule = { schedule?: { serviceKey?: string; events?: (LiveEventRecord | null)[] }[] };

/** An empty guide is refused without a reason. */
const NO_EVENTS: unknown = undefined;

/** What a channel shows from now on until this time tomorrow. */
export async function getGuideForChannel(scheduleUrl: string, classification: string): Promise<LiveEventRecord[]> {
  const addresses = [
    replacePlaceholderWithCurrentDate(scheduleUrl),
    replacePlaceholderWithDateForTomorrow(scheduleUrl),
  ];
  const days = (await Promise.all(addresses.map((url) => fetchSchedule(url)))) as (DaySchedule | null)[];
  const serviceKey = days[0]?.schedule?.[0]?.serviceKey;
  const now = getCurrentEpoch();
  // An event that runs across midnight stands in both days.
  const listed = new Set<unknown>();
  const events = days
    .flatMap((day) => recordsOf(day?.schedule?.[0]?.events))
    .filter((event) => isEventInTheFollowing24Hours(event) && !listed.has(event.eventId) && listed.add(event.eventId));
  if (events.length === 0) throw NO_EVENTS;
  const page = pageContext();
  return adaptEach(events, (event) => adaptLiveAsset(event, serviceKey, classification, now, page));
}
