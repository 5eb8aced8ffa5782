import { getStore } from '../state/store';
import { ProductsActions, PromotionsActions, StoreKitActions } from './ShopActions';

test('whoever waits for an action finds it carried out', async () => {
  const store = getStore();
  const product = { productId: 'pass', passName: null };
  const bought = store
    .dispatch(StoreKitActions.selectProduct(product))
    .then(() => store.dispatch(StoreKitActions.setPurchasedProducts(product.productId)));
  expect(store.getState().storeKit.selectedProduct).toBe(product);
  await bought;
  expect(store.getState().storeKit.purchasedProducts).toEqual(['pass']);
  await Promise.all([
    store.dispatch(ProductsActions.fetchProductsLoading()),
    store.dispatch(PromotionsActions.fetchPromotionsLoading()),
  ]);
  expect(store.getState()).toMatchObject({ products: { loading: true }, promotions: { loading: true } });
});
