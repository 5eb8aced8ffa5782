import type { StoreKitProductRecord } from '../host/contract';
import { failed, fetched, fetching, slice } from './slice';

export const StoreKitActionTypes = {
  FETCH_STORE_KIT_PRODUCTS_LOADING: 'storekit/FETCH_PRODUCTS_LOADING',
  FETCH_STORE_KIT_PRODUCTS_SUCCESS: 'storekit/FETCH_PRODUCTS_SUCCESS',
  FETCH_STORE_KIT_PRODUCTS_ERROR: 'storekit/FETCH_PRODUCTS_ERROR',
  SELECT_STORE_KIT_PRODUCT: 'storekit/SELECT_PRODUCT',
  CLEAR_STORE_KIT_SELECTED_PRODUCT: 'storekit/CLEAR_SELECTED_PRODUCT',
  PURCHASED_STORE_KIT_PRODUCTS: 'storekit/PURCHASED_PRODUCTS',
  CLEAR_STORE_KIT_PURCHASED_PRODUCTS: 'storekit/CLEAR_PURCHASED_PRODUCTS',
} as const;

/** The product that the user chose to buy. */
export type SelectedProductRecord = Readonly<{
  productId: string;
  passName: string | null;
  staticId?: string | null;
  buttonText?: string | null;
  priceData?: Readonly<{ duration: string | number | null; price: number | string | null }>;
}>;

export type StoreKitState = Readonly<{
  loading: boolean;
  error: boolean;
  products: Readonly<Record<string, StoreKitProductRecord>>;
  productIds: readonly string[];
  selectedProduct: SelectedProductRecord | null;
  /** Product identifiers in the order of purchase. */
  purchasedProducts: readonly string[];
}>;
const initialState: StoreKitState = {
  loading: false,
  error: false,
  products: {},
  productIds: [],
  selectedProduct: null,
  purchasedProducts: [],
};

export const storeKit = slice(initialState, {
  [StoreKitActionTypes.FETCH_STORE_KIT_PRODUCTS_LOADING]: fetching,
  [StoreKitActionTypes.FETCH_STORE_KIT_PRODUCTS_SUCCESS]: (
    _,
    { products, productIds }: Pick<StoreKitState, 'products' | 'productIds'>,
  ) => ({ ...fetched, products, productIds }),
  [StoreKitActionTypes.FETCH_STORE_KIT_PRODUCTS_ERROR]: { ...failed, products: {}, productIds: [] },
  [StoreKitActionTypes.SELECT_STORE_KIT_PRODUCT]: (_, { product }: { product: SelectedProductRecord }) => ({
    selectedProduct: product,
  }),
  [StoreKitActionTypes.CLEAR_STORE_KIT_SELECTED_PRODUCT]: { selectedProduct: null },
  /** The action carries one identifier. */
  [StoreKitActionTypes.PURCHASED_STORE_KIT_PRODUCTS]: (
    state,
    { purchasedProducts }: { purchasedProducts: string },
  ) => ({
    purchasedProducts: [...state.purchasedProducts, purchasedProducts],
  }),
  [StoreKitActionTypes.CLEAR_STORE_KIT_PURCHASED_PRODUCTS]: { purchasedProducts: [] },
});

export const fetchStoreKitProductsLoading = () => ({ type: StoreKitActionTypes.FETCH_STORE_KIT_PRODUCTS_LOADING });
export const fetchStoreKitProductsSuccess = (
  products: StoreKitState['products'],
  productIds: StoreKitState['productIds'] = [],
) => ({ type: StoreKitActionTypes.FETCH_STORE_KIT_PRODUCTS_SUCCESS, products, productIds });
export const fetchStoreKitProductsError = () => ({ type: StoreKitActionTypes.FETCH_STORE_KIT_PRODUCTS_ERROR });
export const selectProduct = (product: SelectedProductRecord) => ({
  type: StoreKitActionTypes.SELECT_STORE_KIT_PRODUCT,
  product,
});
export const clearSelectedProduct = () => ({ type: StoreKitActionTypes.CLEAR_STORE_KIT_SELECTED_PRODUCT });
export const setPurchasedProducts = (productId: string) => ({
  type: StoreKitActionTypes.PURCHASED_STORE_KIT_PRODUCTS,
  purchasedProducts: productId,
});
export const clearPurchasedProducts = () => ({ type: StoreKitActionTypes.CLEAR_STORE_KIT_PURCHASED_PRODUCTS });
