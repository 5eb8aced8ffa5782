import type { ShortformRecord } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import { getChannelLogoImages, getCountAsString, getImages, getShortformVideoTypes } from './AdapterUtils';
import { commonFields, contentFields } from './fields';
import { type CmsNode, getRelated } from '../nodes';
import { isShortform } from './nodeTypes';
import { type PageContext, pageContext } from '../PageContext';
import { computeRatingProps } from './RatingHelper';

type ShortformNode = CmsNode & { type: `ASSET/SHORTFORM${string}` };

export function adaptShortform(node: CmsNode, page = pageContext()): ShortformRecord {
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

/** The short videos that belong to a title, without those that the host couldn't open; of a short video, itself. */
export function adaptShortforms(node: ShortformNode, page?: PageContext): ShortformRecord;
export function adaptShortforms(node: CmsNode, page?: PageContext): ShortformRecord[];
export function adaptShortforms(node: CmsNode, page = pageContext()): ShortformRecord | ShortformRecord[] {
  if (isShortform(node.type)) return adaptShortform(node, page);
  return adaptEach(getRelated(node, 'shortforms'), (video) => adaptShortform(video, page)).filter(
    ({ endpoint, title }) => endpoint && title,
  );
}
