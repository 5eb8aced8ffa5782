import { FeatureToggleActionTypes, type SwitchTree } from '../foundation/documents/featureToggles';
import type { Slice } from './slice';

type FeatureToggleAction =
  | { type: typeof FeatureToggleActionTypes.TOGGLE_FEATURE; body: SwitchTree }
  | { type: typeof FeatureToggleActionTypes.FEATURE_TOGGLE_INITIALISE; config: SwitchTree };

/** The tree of switches itself, null until start-up has loaded it. */
export const featureToggles: Slice<SwitchTree | null, FeatureToggleAction> = (state = null, action) => {
  const known = action as FeatureToggleAction;
  switch (known.type) {
    case FeatureToggleActionTypes.TOGGLE_FEATURE:
      return { ...state, ...known.body };
    case FeatureToggleActionTypes.FEATURE_TOGGLE_INITIALISE:
      return known.config;
    default:
      return state;
  }
};
