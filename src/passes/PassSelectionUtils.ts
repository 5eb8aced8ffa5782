import type { PromotionPassRecord } from '../state/promotions';

type Passes = readonly PromotionPassRecord[];

/** Those of the passes that the user has bought. */
export const getPassForProduct = (purchasedProducts: readonly string[] | null | undefined, passList: Passes): Passes =>
  passList.filter(({ productId }) => purchasedProducts?.includes(productId));

export const hasUserAlreadyPurchasedPass = (purchasedPasses: Passes, category: string): boolean =>
  purchasedPasses.some((pass) => pass.category === category);

export const getTicketUrlFrom = (purchasedPasses: Passes, category: string): string | null | undefined =>
  purchasedPasses.find((pass) => pass.category === category)?.ticketUrl;
