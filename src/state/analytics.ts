import { slice } from './slice';

export const AnalyticsActionTypes = { UPDATE_TILE_TRACKING: 'analytics/UPDATE_TILE_TRACKING' } as const;

/** Content identifiers by the number of the row that showed them. */
export type AnalyticsState = Readonly<{ tiles: Readonly<Record<number, readonly string[]>> }>;
const initialState: AnalyticsState = { tiles: {} };

export const analytics = slice(initialState, {
  [AnalyticsActionTypes.UPDATE_TILE_TRACKING]: (
    { tiles },
    { payload: { rowNumber, contentId } }: { payload: { rowNumber: number; contentId: string } },
  ) => {
    const isRecorded = Object.values(tiles).some((row) => row.includes(contentId));
    return isRecorded ? {} : { tiles: { ...tiles, [rowNumber]: [...(tiles[rowNumber] ?? []), contentId] } };
  },
});
