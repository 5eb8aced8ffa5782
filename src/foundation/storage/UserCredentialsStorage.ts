import { isAndroid } from '../../host/platform';
import type { ParentalControlSettings } from '../../host/contract';
import { host } from '../../host/host';
import { TerritoryUtils } from '../TerritoryUtils';

const store = () => host.RNUserCredentialStorage;

/** What belongs to the signed-in user, in the device's secure storage. */
export const UserCredentialsStorage = {
  /** The sign-in token, kept with the identifier of its user. */
  getValue: () => store().getOAuthToken(),
  setValue: (userId: string, token: string) => store().addOAuthToken(userId, token),
  removeValue: () => store().removeOAuthToken(),
  removeOAuthToken: () => store().removeOAuthToken(),
  isSignedIn: () => store().isSignedIn(),

  addPersonaId: (id: string) => store().addPersonaId(id),
  getPersonaId: () => store().getPersonaId(),
  removePersonaId: () => store().removePersonaId(),
  addProfileAlias: (alias: string | null) => store().addProfileAlias(alias),
  getProfileAlias: () => store().getProfileAlias(),
  removeProfileAlias: () => store().removeProfileAlias(),
  addUserEntitlement: (entitlements: readonly object[]) => store().addUserEntitlement(entitlements),
  removeUserEntitlement: () => store().removeUserEntitlement(),
  updateParentalControlSettings: (settings: ParentalControlSettings) => store().updateParentalControlSettings(settings),
  getParentalControlSettings: () => store().getParentalControlSettings(),
  removeParentalPin: () => store().removeParentalPin(),

  // Analytics and advertising partners. For Braze the host offers no removal.
  addAnalyticsTrackingId: (id: string) => store().addAnalyticsTrackingId(id),
  getAnalyticsTrackingId: () => store().getAnalyticsTrackingId(),
  removeAnalyticsTrackingId: () => store().removeAnalyticsTrackingId(),
  addMParticleProfileId: (id: string) => store().addMParticleProfileId(id),
  removeMParticleProfileId: () => store().removeMParticleProfileId(),
  addConvivaProfileId: (id: string) => store().addConvivaProfileId(id),
  removeConvivaProfileId: () => store().removeConvivaProfileId(),
  addBrazeProfileId: (id: string) => store().addBrazeProfileId(id),
  addYoSpaceId: (id: string) => store().addYoSpaceId(id),
  removeYoSpaceId: () => store().removeYoSpaceId(),

  removeAll: (): void => store().removeAll(),

  /** Moves what earlier versions kept; they existed on Android in Great Britain only. */
  migrateUser: (): Promise<boolean> =>
    isAndroid() && TerritoryUtils.select({ GB: true, default: false }) ? store().migrate() : Promise.resolve(false),
};
