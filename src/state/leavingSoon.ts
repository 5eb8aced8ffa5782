import { slice } from './slice';

export const LeavingSoonActionTypes = { UPDATE_NOTIFICATION: 'leavingSoon/UPDATE_NOTIFICATION' } as const;

/** An episode whose offer ends soon: its reminder, its catalogue record and the text to show. Times are instants. */
export type LeavingSoonAsset = Readonly<{
  contentId: string;
  offerEndTime: number;
  reminderTime: number;
  dismissed: boolean;
  isAvailable: boolean;
  leavingSoonText: string;
  title: string | null;
  seriesName: string | null;
  seasonNumber: number | null;
  certificate: string | null;
  backgroundUrl: string | null;
}>;

export type LeavingSoonState = Readonly<{ asset: LeavingSoonAsset | null }>;
const initialState: LeavingSoonState = { asset: null };

export const leavingSoon = slice(initialState, {
  [LeavingSoonActionTypes.UPDATE_NOTIFICATION]: (_, { asset }: LeavingSoonState) => ({ asset }),
});
