import { logObject } from '../../foundation/logObject';
import type { Thunk } from '../../state/store';
import { type Customer, customerLoaded, detailsCleared } from '../../state/userDetails';
import * as accountDetails from './accountDetails';

/** Puts the stored record into the state. */
export const fetchCustomer = (): Thunk<Promise<void>> => async (dispatch) => {
  dispatch(customerLoaded(await accountDetails.getCustomer()));
};

/** Replaces the whole record; null is nobody. */
export const setCustomer =
  (customer: Customer | null): Thunk<Promise<void>> =>
  async (dispatch) => {
    await accountDetails.setCustomer(customer);
    dispatch(customerLoaded(customer));
  };

/** Also on a device that can't remove what it has stored: the app has to start there all the same. */
export const clearDetails = (): Thunk<Promise<void>> => async (dispatch) => {
  await accountDetails.forgetAccount().catch((error) => logObject(error, 'customer'));
  dispatch(detailsCleared());
};
