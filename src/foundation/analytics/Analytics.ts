import type { TrackingSection } from '../../host/contract';
import { host } from '../../host/host';
import { isAndroid } from '../../host/platform';

type LocalVariables = Record<string, string> | null;
/** What is missing of an item may be null. */
type ActionVariables = Record<string, string | null> | null;

/** The host sends these on to the analytics services. */
export const Analytics = {
  /** A screen view. */
  trackState: (sections: TrackingSection[], localVariables: LocalVariables = null): void =>
    host.RNAnalytics.trackState(sections, localVariables),
  /** A user action, one of `TRACK_ACTIONS`. */
  trackAction: (actionName: string, sections: TrackingSection[], localVariables: ActionVariables = null): void =>
    host.RNAnalytics.trackAction(actionName, sections, localVariables),
  trackInfoError: (code: number, message: string): void => host.RNAnalytics.trackInfoError(code, message),
  popLastState(): void {
    if (isAndroid()) host.RNAnalytics.popLastState();
  },
};
