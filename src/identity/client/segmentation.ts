import { buildOttHeaders, defaultStatusCodeCheck, type HeaderMap, type RequestFunction, singleton } from '../../ott';
import type { Thunk } from '../../state/store';
import { segmentationActions, segmentCleared, segmentLoaded } from '../../state/userProfile';
import { rememberUser } from '../currentUser';
import { createReducer } from './stateHelpers';

const DEFAULT_SEGMENT = 'default';

type Text = string | null;
type SegmentBody = { stuff?: { cv?: string }; id?: string } | null | undefined;

type SegmentationState = { segment?: string };
const initialState: SegmentationState = {};

/** For apps that keep the segment in a slice of its own. */
export const segmentationReducer = createReducer(initialState, {
  [segmentationActions.SEGMENT_LOADED]: (state, segment: string) => ({ ...state, segment }),
  [segmentationActions.SEGMENT_CLEARED]: () => initialState,
});
/** @public The segment in the state of such an app. */
export const segmentationSelector = (state: { segmentation: SegmentationState }) => state.segmentation.segment;

/** Between the first "seg=" and the next, or an identifier of its own. */
export function getSegmentFromResponse(response?: { body?: unknown }): string {
  const { stuff, id } = (response?.body as SegmentBody) ?? {};
  if (!stuff?.cv && id) return id;
  return (stuff?.cv ?? '').split('seg=')[1] || DEFAULT_SEGMENT;
}

/** The client of the service that sorts users into audience segments. */
class ZOVService {
  private readonly request: RequestFunction;
  private readonly headers: HeaderMap;

  constructor({
    request,
    ...market
  }: {
    request: RequestFunction;
    territory: Text;
    provider: Text;
    proposition: Text;
  }) {
    this.request = request;
    this.headers = buildOttHeaders(market);
  }

  async fetchUserSegment(endpoint: string, profileId: Text): Promise<string> {
    const headers = { 'X-ZelOTT-TrackingId': profileId, ...this.headers };
    return getSegmentFromResponse(
      defaultStatusCodeCheck(await this.request(endpoint, { headers, statusCodeCheck: false })),
    );
  }
}

export const zovService = singleton(ZOVService);

/** Puts the user's segment into the state, or the default one when it can't be had, and gives the action. Never fails. */
export const fetchSegment =
  (endpoint: string, trackingId: Text): Thunk<Promise<ReturnType<typeof segmentLoaded | typeof segmentCleared>>> =>
  async (dispatch) => {
    const isSameUser = rememberUser();
    const segment = await Promise.resolve()
      .then(() => zovService().fetchUserSegment(endpoint, trackingId))
      .catch(() => undefined);
    const action = segment === undefined ? segmentCleared() : segmentLoaded(segment);
    return isSameUser() ? dispatch(action) : action;
  };
