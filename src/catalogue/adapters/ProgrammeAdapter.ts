import type { ProgrammeRecord } from '../../host/records/catalogue';
import { getChannelLogoImages, getImages } from './AdapterUtils';
import { commonFields, contentFields, creditFields, detailFields, playbackFields } from './fields';
import type { CmsNode } from '../nodes';
import { pageContext } from '../PageContext';
import { adaptRecommendations } from './RecommendationsAdapter';
import { adaptShortforms } from './ShortformsAdapter';

export const adaptProgramme = (node: CmsNode, page = pageContext()): ProgrammeRecord => ({
  playerTitle: node.attributes?.title ?? null,
  recommendations: adaptRecommendations(node, page),
  shortforms: adaptShortforms(node, page),
  ...getImages(node),
  ...getChannelLogoImages(node),
  ...commonFields(node),
  ...contentFields(node),
  ...creditFields(node, page),
  ...detailFields(node, page),
  ...playbackFields(node, page),
});
