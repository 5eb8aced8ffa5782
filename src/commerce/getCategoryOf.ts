import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getPropertyFromObject } from '../foundation/objects';

/** The category of passes that opens a kind of content, such as "MOVIES". */
export const getCategoryOf = (classification: string): string | undefined =>
  getPropertyFromObject(getConfigValue(ConfigConstants.CLASSIFICATION_MAPPING) ?? {}, classification)?.category;
