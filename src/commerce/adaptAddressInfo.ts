import { getTerritory } from '../foundation/documents/SettingsService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { SignUpState } from '../state/signUp';
import { getStore } from '../state/store';

type Resident = Pick<SignUpState, 'firstName' | 'lastName' | 'postcode' | 'houseNumber'>;

/** The addresses of a new account: bills go where its user lives. */
export async function adaptAddressInfo({ firstName, lastName, postcode, houseNumber }: Resident) {
  const address = {
    addresseeFirstName: firstName,
    addresseeLastName: lastName,
    postcode,
    addressLine1: houseNumber,
    countryCode: await getTerritory(),
  };
  return { addresses: { delivery: address, billing: address } };
}

/** @public What the commerce service needs for the account of whoever has just signed up. */
export const getAccountInfoForSignUp = async () => ({
  adaptedInfo: await adaptAddressInfo(getStore().getState().signUp),
  token: await UserCredentialsStorage.getValue(),
});
