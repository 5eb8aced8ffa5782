import { getTerritory } from '../../foundation/documents/SettingsService';
import type { SignUpState } from '../../state/signUp';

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
