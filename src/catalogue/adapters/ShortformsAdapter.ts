import type { ShortformRecord } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import { getChannelLogoImages, getCountAsString, getImages, getShortformVideoTypes } from './AdapterUtils';
import { commonFields, contentFields } from './fields';
import { type CmsNode, getRelated } from '../nodes';
import type { PageContext } from '../PageContext';
import { computeRatingProps } from './RatingHelper';

export function adaptShortform(node: CmsNode, page: PageContext): ShortformRecord {
  const attributes = node.attributes ?? {};
  return {
    videoType: getShortformVideoTypes(node, page),
    seasonsAsString: getCountAsString('pdp.season.v2', attributes.availableSeasonCount, page),
    episodesAsString: getCountAsString('pdp.episode.v2', attributes.availableEpisodeCount, page),
    durationMinutes: attributes.durationMinutes ?? null,
    durationSeconds: attributes.durationSeconds ?? null,
    durationMilliseconds: attributes.durationMilliseconds ?? null,
    runtime: attributes.runtime ?? null,
    promotedItem: attributes.promotedItem ?? null,
    freeWheelCreativeId: attributes.freeWheelCreativeId ?? null,
    ...getImages(node),
    ...getChannelLogoImages(node),
    ...commonFields(node),
    ...contentFields(node),
    ...computeRatingProps(attributes.ratingPercentage, page),
  };
}

/** The short videos that belong to a title, without those that the host couldn't open. */
export const adaptShortforms = (node: CmsNode, page: PageContext): ShortformRecord[] =>
  adaptEach(getRelated(node, 'shortforms'), (video) => adaptShortform(video, page)).filter(
    ({ endpoint, title }) => endpoint && title,
  );
