import type { RecommendationRecord } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import { getChannelLogoImages, getCountAsString, getImages } from './AdapterUtils';
import { commonFields, contentFields, creditFields, detailFields } from './fields';
import { type CmsNode, getPreferredFormat, getRelated } from '../nodes';
import { type PageContext, pageContext } from '../PageContext';

function adaptRecommendation(node: CmsNode, page: PageContext): RecommendationRecord {
  const attributes = node.attributes ?? {};
  return {
    seriesUuid: attributes.seriesUuid ?? null,
    synopsis: attributes.synopsis ?? null,
    synopsisBrief: attributes.synopsisBrief ?? null,
    availableSeasonCount: attributes.availableSeasonCount ?? null,
    seasonsAsString: getCountAsString('pdp.season.v2', attributes.availableSeasonCount, page),
    episodesAsString: getCountAsString('pdp.episode.v2', attributes.availableEpisodeCount, page),
    eventStage: getPreferredFormat(node)?.eventStage ?? null,
    ...getImages(node),
    ...getChannelLogoImages(node),
    ...commonFields(node),
    ...contentFields(node),
    ...creditFields(node, page),
    ...detailFields(node, page),
  };
}

/** The titles recommended with a title, without those that the host couldn't open. */
export const adaptRecommendations = (node: CmsNode, page = pageContext()): RecommendationRecord[] =>
  adaptEach(getRelated(node, 'recs'), (title) => adaptRecommendation(title, page)).filter(
    ({ endpoint, sectionNavigation, title }) => endpoint && sectionNavigation && title,
  );
