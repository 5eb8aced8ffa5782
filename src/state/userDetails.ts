import { recordsOf } from '../foundation/arrays';
import { slice } from './slice';

export const UserDetailsActionTypes = {
  SET_CUSTOMER: 'userDetails/SET_CUSTOMER',
  SET_PROFILE_DETAILS: 'userDetails/SET_PROFILE_DETAILS',
  SET_USER_DETAILS: 'userDetails/SET_USER_DETAILS',
  CLEAR_DETAILS: 'userDetails/CLEAR_DETAILS',
} as const;

/** The type of a customer who is linked to a pay-TV provider. */
export const CUSTOMER_TYPE_MVPD = 'customerTypeMVPD';

export type Customer = Readonly<{
  type?: typeof CUSTOMER_TYPE_MVPD | null;
  provider?: Readonly<{ id?: string; name: string }>;
  customerDetails?: Readonly<{ firstName: string; lastName: string }>;
}>;
export type ProfileDetails = Readonly<{
  registrationDate: string | null;
  freewheelProfileId: string | null;
  brazeProfileId?: string | null;
}>;
export type Segment = Readonly<{ name: string }>;
/** The part of the account's details that the app reads. */
export type UserDetails = Readonly<{
  entitlements?: readonly Readonly<Record<string, unknown>>[];
  segmentation?: Readonly<{ account?: readonly Segment[]; content?: readonly Segment[] }>;
}>;

export type UserDetailsState = ProfileDetails &
  Readonly<{ segmentationContents?: readonly Segment[]; customer: Customer }>;
export const initialState: UserDetailsState = {
  registrationDate: null,
  freewheelProfileId: null,
  customer: { type: null, provider: { id: '', name: '' }, customerDetails: { firstName: '', lastName: '' } },
};

export const userDetails = slice(initialState, {
  [UserDetailsActionTypes.SET_CUSTOMER]: (_, { body }: { body: Customer | null }) => ({ customer: body ?? {} }),
  [UserDetailsActionTypes.SET_PROFILE_DETAILS]: (
    _,
    { body: { registrationDate, freewheelProfileId, brazeProfileId } }: { body: ProfileDetails },
  ) => ({ registrationDate, freewheelProfileId, brazeProfileId }),
  [UserDetailsActionTypes.SET_USER_DETAILS]: (_, { body }: { body: UserDetails | undefined }) => ({
    segmentationContents: recordsOf(body?.segmentation?.content),
  }),
  [UserDetailsActionTypes.CLEAR_DETAILS]: initialState,
});

type State = Readonly<{ userDetails: UserDetailsState }>;
export const selectFreewheelProfileId = ({ userDetails }: State) => userDetails.freewheelProfileId;
export const selectBrazeProfileId = ({ userDetails }: State) => userDetails.brazeProfileId;

export const customerLoaded = (body: Customer | null) => ({ type: UserDetailsActionTypes.SET_CUSTOMER, body });
export const detailsCleared = () => ({ type: UserDetailsActionTypes.CLEAR_DETAILS });
export const setProfileDetails = (body: ProfileDetails) => ({ type: UserDetailsActionTypes.SET_PROFILE_DETAILS, body });
export const setUserDetails = (body: UserDetails | undefined) => ({
  type: UserDetailsActionTypes.SET_USER_DETAILS,
  body,
});
