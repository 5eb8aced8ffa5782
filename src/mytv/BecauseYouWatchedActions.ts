import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { isRecord } from '../foundation/objects';
import type { BecauseYouWatchedRail } from '../host/records/myTv';
import { getLabel } from '../labels/getLabel';
import {
  becauseYouWatchedRailsSelector,
  becauseYouWatchedRequestSent,
  fetchBecauseYouWatchedError,
  fetchBecauseYouWatchedSuccess,
} from '../state/becauseYouWatched';
import { getStore, type Thunk } from '../state/store';
import { listLoader } from './listLoader';
import { parseAssets } from './MyTVAdapter';
import { getBecauseYouWatchedRecs, type RecommendationRail } from './MyTVAPIService';

type Filter = [sectionNavigation: string, maxRails?: number, maxAssets?: number];

const adaptRail = ({ railId, assets = [] }: RecommendationRail): BecauseYouWatchedRail => ({
  title: railId.attributes.title,
  assets: parseAssets(assets),
});

const loadRails = listLoader(becauseYouWatchedRequestSent, fetchBecauseYouWatchedSuccess, () =>
  fetchBecauseYouWatchedError(getLabel('generic_error')),
);

/** Gives the action that it ended with, or nothing when it did not run. Each call gets the rails that it asks for. */
export const fetchBecauseYouWatched =
  (
    ...filter: Filter
  ): Thunk<
    Promise<ReturnType<typeof fetchBecauseYouWatchedSuccess | typeof fetchBecauseYouWatchedError> | undefined>
  > =>
  async (dispatch) =>
    isFeatureEnabled(Features.PERSONALISATION_BYW)
      ? dispatch(
          loadRails(
            async () => (await getBecauseYouWatchedRecs(true, ...filter)).rails.filter(isRecord).map(adaptRail),
            JSON.stringify(filter),
          ),
        )
      : undefined;

/** The rails in the store, which are those of the section that was last asked for. */
let known: { section: string; rails: readonly BecauseYouWatchedRail[] } | undefined;

/** Nothing when the rails can't be had now. */
export async function getBecauseYouWatchedRails(
  ...filter: Filter
): Promise<readonly BecauseYouWatchedRail[] | undefined> {
  const outcome = await getStore().dispatch(fetchBecauseYouWatched(...filter));
  if (!outcome || !('rails' in outcome)) return undefined;
  known = { section: filter[0], rails: outcome.rails };
  return outcome.rails;
}

/** None of another section: children's pages would show films for adults. */
export const getKnownRails = (section: string): readonly BecauseYouWatchedRail[] =>
  known?.section === section && known.rails === becauseYouWatchedRailsSelector(getStore().getState())
    ? known.rails
    : [];
