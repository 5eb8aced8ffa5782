import { slice } from './slice';

/** By the products of a basket, the amount that the host's page has shown last: an order may charge no other. */
export type PricedBasketsState = Readonly<{ amounts: Readonly<Record<string, string>> }>;
const initialState: PricedBasketsState = { amounts: {} };

const BASKET_PRICED = 'pricedBaskets/BASKET_PRICED';

export const pricedBaskets = slice(initialState, {
  [BASKET_PRICED]: ({ amounts }, { basket, amount }: { basket: string; amount: string }) => ({
    amounts: { ...amounts, [basket]: amount },
  }),
});

export const basketPriced = (basket: string, amount: string) => ({ type: BASKET_PRICED, basket, amount }) as const;
