import { failed, fetched, fetching, slice } from './slice';

export const ProductsActionTypes = {
  FETCH_PRODUCTS_LOADING: 'products/FETCH_PRODUCTS_LOADING',
  FETCH_PRODUCTS_SUCCESS: 'products/FETCH_PRODUCTS_SUCCESS',
  FETCH_PRODUCTS_ERROR: 'products/FETCH_PRODUCTS_ERROR',
} as const;

/** A product that the service's own billing sells, as the service sends it. */
export type CatalogueProductRecord = Readonly<{
  business_id: string;
  static_id: string;
  item_type: 'TRIAL_SUBSCRIPTION' | 'MONTHLY_SUBSCRIPTION' | 'NON_RECURRING_PASS';
  category: string;
  available: boolean;
  partner: string;
  name: string;
  price: readonly Readonly<{ recurring?: number | string; 'non-recurring'?: number | string }>[];
  duration: readonly string[];
}>;

export type ProductsState = Readonly<{
  products: readonly CatalogueProductRecord[];
  loading: boolean;
  error: boolean;
}>;
const initialState: ProductsState = { products: [], loading: false, error: false };

export const products = slice(initialState, {
  [ProductsActionTypes.FETCH_PRODUCTS_LOADING]: fetching,
  [ProductsActionTypes.FETCH_PRODUCTS_SUCCESS]: (_, action: Pick<ProductsState, 'products'>) => ({
    ...fetched,
    products: action.products,
  }),
  [ProductsActionTypes.FETCH_PRODUCTS_ERROR]: { ...failed, products: [] },
});

export const fetchProductsLoading = () => ({ type: ProductsActionTypes.FETCH_PRODUCTS_LOADING });
export const fetchProductsSuccess = (catalogue: ProductsState['products']) => ({
  type: ProductsActionTypes.FETCH_PRODUCTS_SUCCESS,
  products: catalogue,
});
export const fetchProductsError = (error: unknown) => ({ type: ProductsActionTypes.FETCH_PRODUCTS_ERROR, error });
