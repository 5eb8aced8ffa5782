import type { LeavingSoonAsset } from '../host/records/myTv';
import { slice } from './slice';

export const LeavingSoonActionTypes = { UPDATE_NOTIFICATION: 'leavingSoon/UPDATE_NOTIFICATION' } as const;

export type LeavingSoonState = Readonly<{ asset: LeavingSoonAsset | null }>;
const initialState: LeavingSoonState = { asset: null };

export const leavingSoon = slice(initialState, {
  [LeavingSoonActionTypes.UPDATE_NOTIFICATION]: (_, { asset }: LeavingSoonState) => ({ asset }),
});

export const updateNotification = (asset: LeavingSoonAsset | null) => ({
  type: LeavingSoonActionTypes.UPDATE_NOTIFICATION,
  asset,
});
