import { inBackground } from '../logObject';
import { getNestedPropOrNull } from '../objects';
import { UserCredentialsStorage } from '../storage/UserCredentialsStorage';

/** An identifier in the answer with the user's public profile. */
const profileId = (publicProfile: unknown, partner: string, field: 'partyid' | 'profileid'): string | null =>
  getNestedPropOrNull(publicProfile, ['body', 'profile', 'id', 'obfuscatedids', partner, field]);

function keep(id: string | null | undefined, store: (id: string) => Promise<unknown>): void {
  if (id) inBackground(store(id), 'tracking identifier');
}

export const addAdobeTrackingToUserCredentials = (trackingId: string | null | undefined): void =>
  keep(trackingId, UserCredentialsStorage.addAnalyticsTrackingId);

/** @public For a user who no longer wants to be followed. */
export const removeAdobeTrackingFromUserCredentials = () => UserCredentialsStorage.removeAnalyticsTrackingId();

export const addMParticleProfileIdToUserCredentials = (publicProfile: unknown): void =>
  keep(profileId(publicProfile, 'mparticle', 'profileid'), UserCredentialsStorage.addMParticleProfileId);

export const addConvivaProfileIdToUserCredentials = (publicProfile: unknown): void =>
  keep(profileId(publicProfile, 'conviva', 'partyid'), UserCredentialsStorage.addConvivaProfileId);

export const addBrazeProfileIdToUserCredentials = (publicProfile: unknown): void =>
  keep(profileId(publicProfile, 'braze', 'partyid'), UserCredentialsStorage.addBrazeProfileId);

export function addYoSpaceIdToUserCredentials(publicProfile: unknown): void {
  const id = profileId(publicProfile, 'yospace', 'partyid');
  inBackground(
    id === null ? UserCredentialsStorage.removeYoSpaceId() : UserCredentialsStorage.addYoSpaceId(id),
    'YoSpace identifier',
  );
}

export const buildLinkDetails = (
  featureName: string,
  screenName: string,
  positionValue: string,
  linkDetailValue: string,
  interactionType: string,
): string => [featureName, screenName, positionValue, linkDetailValue, interactionType].join('|');

export type TrackedPass = {
  staticId?: string | null;
  priceData?: { price?: number | string | null; duration?: number | string | null } | null;
};

/** Category (none); product; quantity; price; events (none); merchandising variables. */
export function _getProductContextData({ staticId, priceData }: TrackedPass): string {
  const price = Number(priceData?.price ?? 0);
  const fields = ['', staticId ?? '', staticId ? '1' : '', price > 0 ? price.toFixed(2) : '', ''];
  return `${fields.join(';')};eVar78=${priceData?.duration ?? ''}`;
}

/** The products among the local variables of an analytics call. */
export function getProductsContextData(
  passes?: TrackedPass | readonly TrackedPass[] | null,
): { '&&products': string } | undefined {
  return passes ? { '&&products': [passes].flat().map(_getProductContextData).join(',') } : undefined;
}
