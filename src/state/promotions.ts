import type { PassPriceRecord } from '../host/records/passes';
import { failed, fetched, fetching, slice } from './slice';

export const PromotionsActionTypes = {
  FETCH_PROMOTIONS_LOADING: 'promotions/FETCH_PROMOTIONS_LOADING',
  FETCH_PROMOTIONS_SUCCESS: 'promotions/FETCH_PROMOTIONS_SUCCESS',
  FETCH_PROMOTIONS_ERROR: 'promotions/FETCH_PROMOTIONS_ERROR',
} as const;

/** A pass on sale through the app store. */
export type PromotionPassRecord = Readonly<{
  id: string;
  productId: string;
  staticId: string;
  category: string;
  sectionNavigation: string | null;
  passName: string | null;
  promotionName: string;
  subtitle: string | null;
  legalText: string | null;
  buttonText: string | null;
  ticketUrl: string | null;
  priceData: PassPriceRecord;
}>;

/** One category of passes on sale through the app store. */
export type CategoryPromotionRecord = Readonly<{
  category: string;
  sectionNavigation: string | null;
  subtitle: string | null;
  promotionName: string;
  promoImageUrl: string;
  channelLogoUrl: string | null;
  widgetTitle: string | null;
  widgetDescription: string | null;
  ticketUrl: string | null;
  passList: readonly PromotionPassRecord[];
  productIds: readonly string[];
}>;

type Related<Attributes> = Readonly<{
  data?: readonly Readonly<{
    attributes?: Partial<Attributes>;
    relationships?: { images?: Related<{ url: string }> };
  }>[];
}>;

/** An offer as the content-management service sends it. Of each list the first entry counts. */
export type PromotionItem = Readonly<{
  attributes?: Readonly<
    Partial<
      Record<
        | 'productId'
        | 'businessId'
        | 'staticId'
        | 'itemType'
        | 'category'
        | 'sectionNavigation'
        | 'title'
        | 'buttonText'
        | 'billingDescription',
        string
      >
    > & {
      price?: readonly Readonly<{ currency?: string; duration?: string; recurringFull?: number | string }>[];
    }
  >;
  relationships?: Readonly<{
    inapppurchase?: Related<Record<'legal' | 'shortTitle' | 'buttonText' | 'promoMessage', string>>;
    mypasses?: Related<{ availableText: string }>;
    widgets?: Related<{ slug: string }>;
  }>;
}>;

export type PromotionsState = Readonly<{
  /** Categories after a fetch for the app store, raw offers after one for the service's own billing. */
  promotions: readonly CategoryPromotionRecord[] | readonly PromotionItem[];
  loading: boolean;
  error: boolean;
}>;
const initialState: PromotionsState = { promotions: [], loading: false, error: false };

export const promotions = slice(initialState, {
  [PromotionsActionTypes.FETCH_PROMOTIONS_LOADING]: fetching,
  [PromotionsActionTypes.FETCH_PROMOTIONS_SUCCESS]: (_, action: Pick<PromotionsState, 'promotions'>) => ({
    ...fetched,
    promotions: action.promotions,
  }),
  [PromotionsActionTypes.FETCH_PROMOTIONS_ERROR]: { ...failed, promotions: [] },
});

export const fetchPromotionsLoading = () => ({ type: PromotionsActionTypes.FETCH_PROMOTIONS_LOADING });
export const fetchPromotionsSuccess = (offers: PromotionsState['promotions']) => ({
  type: PromotionsActionTypes.FETCH_PROMOTIONS_SUCCESS,
  promotions: offers,
});
export const fetchPromotionsError = (error: unknown) => ({ type: PromotionsActionTypes.FETCH_PROMOTIONS_ERROR, error });
