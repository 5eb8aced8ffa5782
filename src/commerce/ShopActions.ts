// For other clients: what their own shops tell the state of offers and purchases.
import { awaitable } from '../state/awaitable';
import { fetchProductsError, fetchProductsLoading, fetchProductsSuccess } from '../state/products';
import { fetchPromotionsError, fetchPromotionsLoading, fetchPromotionsSuccess } from '../state/promotions';
import {
  clearPurchasedProducts,
  clearSelectedProduct,
  fetchStoreKitProductsError,
  fetchStoreKitProductsLoading,
  fetchStoreKitProductsSuccess,
  selectProduct,
  setPurchasedProducts,
} from '../state/storeKit';

/** @public The app store's. */
export const StoreKitActions = awaitable({
  fetchStoreKitProductsLoading,
  fetchStoreKitProductsSuccess,
  fetchStoreKitProductsError,
  selectProduct,
  setPurchasedProducts,
  clearSelectedProduct,
  clearPurchasedProducts,
});
/** @public The products of the service's own billing. */
export const ProductsActions = awaitable({ fetchProductsLoading, fetchProductsSuccess, fetchProductsError });
/** @public The offers of either. */
export const PromotionsActions = awaitable({ fetchPromotionsLoading, fetchPromotionsSuccess, fetchPromotionsError });
