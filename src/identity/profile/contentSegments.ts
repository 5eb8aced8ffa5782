import { getStore } from '../../state/store';

/** The segments of content: for paying customers, and free. */
export const PREMIUM_INDICATOR = 'D2C';
export const FREE_INDICATOR = 'FREE';

export const isPremiumUser = (): boolean =>
  getStore()
    .getState()
    .userDetails.segmentationContents?.some(({ name }) => name === PREMIUM_INDICATOR) ?? false;
