import { getStore } from '../../state/store';

/** The segments of content: for paying customers, and free. */
export const PREMIUM_INDICATOR = 'D2C';
export const FREE_INDICATOR = 'FREE';

export function isPremiumUser(): boolean {
  const { segmentationContents } = getStore().getState().userDetails;
  return Array.isArray(segmentationContents) && segmentationContents.some(({ name }) => name === PREMIUM_INDICATOR);
}
