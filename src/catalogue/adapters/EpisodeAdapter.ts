import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { EpisodeRecord } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import {
  constructSeriesEndpoint,
  getChannelLogoImages,
  getEpisodePlayerTitle,
  getEpisodeTitle,
  getImages,
  getPdpEpisodeTitle,
} from './AdapterUtils';
import { getFutureEpisodeFormattedText, getTrackingAvailabilityInfo } from './AvailabilityHelper';
import { commonFields, contentFields, detailFields, playbackFields } from './fields';
import { type CmsNode, getItems, getPreferredFormat, getRelated } from '../nodes';
import { type PageContext, pageContext } from '../PageContext';
import { adaptRecommendations } from './RecommendationsAdapter';

export function adaptEpisode(node: CmsNode, page = pageContext()): EpisodeRecord {
  const attributes = node.attributes ?? {};
  const { seriesName = null, seasonNumber = null, episodeName = null, episodeNumber = null } = attributes;
  return {
    identifier: node.id ?? null,
    seriesEndpoint: constructSeriesEndpoint(node),
    seriesName,
    seasonNumber,
    episodeName,
    episodeNumber,
    episodeTitle: getEpisodeTitle(seriesName, seasonNumber, episodeNumber, page),
    pdpEpisodeTitle: getPdpEpisodeTitle(episodeName, episodeNumber),
    playerTitle: getEpisodePlayerTitle(node, page),
    synopsisBrief: attributes.synopsisBrief ?? null,
    freeWheelCreativeId: attributes.freeWheelCreativeId ?? null,
    recommendations: adaptRecommendations(node, page),
    ...getImages(node),
    ...getChannelLogoImages(node),
    ...commonFields(node),
    ...contentFields(node),
    ...detailFields(node, page),
    ...playbackFields(node, page),
  };
}

/** The episode that follows a title. */
export function adaptNextEpisode(node: CmsNode, page = pageContext()): EpisodeRecord | null {
  const [next] = getRelated(node, 'next');
  return next ? adaptEpisode(next, page) : null;
}

/** The episode of a season that is still to come, with the text that says when. */
export const adaptNextAvailableEpisode = (season: CmsNode, page = pageContext()): EpisodeRecord | null =>
  adaptEach(getRelated(season, 'next_items').slice(0, 1), (next) => adaptFutureEpisode(next, page))[0] ?? null;

function adaptFutureEpisode(next: CmsNode, page: PageContext): EpisodeRecord {
  const episode = adaptEpisode(next, page);
  const offerStartTime = getPreferredFormat(next)?.availability?.offerStartTs;
  // Without a date it is just not available, as its own text says.
  if (!offerStartTime) return episode;
  return {
    ...episode,
    availabilityInfo: getFutureEpisodeFormattedText(offerStartTime),
    trackingAvailabilityInfo: getTrackingAvailabilityInfo(offerStartTime),
    offerStartTime,
  };
}

/** A season's episodes by their numbers. */
export function adaptEpisodes(season: CmsNode, page = pageContext()): EpisodeRecord[] {
  const episodes = getItems(season).filter(({ type }) => type === HexoConstants.NodeTypes.ASSET.EPISODE);
  return adaptEach(episodes, (episode) => adaptEpisode(episode, page)).sort(
    (a, b) => (a.episodeNumber ?? 0) - (b.episodeNumber ?? 0),
  );
}
