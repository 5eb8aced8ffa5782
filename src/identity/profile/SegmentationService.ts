import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { inBackground } from '../../foundation/logObject';
import { getRequest } from '../../foundation/requests/RequestWrapperService';
import { Preferences } from '../../foundation/storage/Preferences';
import { getStore } from '../../state/store';
import { segmentCleared } from '../../state/userProfile';
import { fetchSegment, zovService } from '../client/segmentation';
import { rememberUser } from '../currentUser';
import { loading } from '../doWithout';

const { SegmentationId } = Preferences.Keys;

export const getConfig = () => ({
  territory: getConfigValue(ConfigConstants.TERRITORY),
  provider: getConfigValue(ConfigConstants.PROVIDER),
  proposition: getConfigValue(ConfigConstants.PROPOSITION),
  request: getRequest(),
});

/** Makes the client on the first call. */
export const initialise = () => (zovService.hasInstance() ? zovService() : zovService.createInstance(getConfig()));

/** Asks for the user's audience segment and keeps it, for the host too. Gives nothing when it can't be had. */
export async function fetchUserSegmentationId(profileId: string | null): Promise<string | undefined> {
  const endpoint = getConfigValue(ConfigConstants.SEGMENTATION_URL);
  if (!endpoint) return ConfigConstants.SEGMENTATION_DEFAULT_ID;
  const isSameUser = rememberUser();
  initialise();
  const action = await getStore().dispatch(fetchSegment(endpoint, profileId));
  const segment = 'payload' in action ? action.payload : undefined;
  if (!isSameUser()) return undefined;
  if (segment) Preferences.setString(SegmentationId, segment);
  else {
    loading.isUnfinished = true;
    await Preferences.removeValue(SegmentationId);
  }
  return segment;
}

export function clearSegment() {
  inBackground(Preferences.removeValue(SegmentationId), 'audience segment');
  return getStore().dispatch(segmentCleared());
}
