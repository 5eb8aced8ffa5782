import type { EpisodeRecord } from '../catalogue/records';
import { slice } from './slice';

export const LeavingSoonActionTypes = { UPDATE_NOTIFICATION: 'leavingSoon/UPDATE_NOTIFICATION' } as const;

/** An episode whose offer ends soon, with its reminder and the text to show. Times are instants. */
export type LeavingSoonAsset = Readonly<
  EpisodeRecord & {
    contentId: string;
    offerEndTime: number;
    reminderTime: number;
    dismissed: boolean;
    leavingSoonText: string;
  }
>;

export type LeavingSoonState = Readonly<{ asset: LeavingSoonAsset | null }>;
const initialState: LeavingSoonState = { asset: null };

export const leavingSoon = slice(initialState, {
  [LeavingSoonActionTypes.UPDATE_NOTIFICATION]: (_, { asset }: LeavingSoonState) => ({ asset }),
});

export const updateNotification = (asset: LeavingSoonAsset | null) => ({
  type: LeavingSoonActionTypes.UPDATE_NOTIFICATION,
  asset,
});
