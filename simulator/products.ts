import type { Territory } from '../src/host/contract';

export type Product = {
  business_id: string;
  static_id: string;
  /** In the app store. */
  productId: string;
  item_type: 'TRIAL_SUBSCRIPTION' | 'MONTHLY_SUBSCRIPTION' | 'NON_RECURRING_PASS';
  category: string;
  name: string;
  price: { recurring?: number; 'non-recurring'?: number };
  duration?: string;
};

export const KAVOR = 'pass-kavor';

/** All passes, as the service's own shop, the app store and the content service know them. */
export const products: Product[] = [
  {
    business_id: 'pass-entertainment',
    static_id: 'ENTERTAINMENT_MONTH',
    productId: 'qortv.entertainment.month.subs.01',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'ENTERTAINMENT',
    name: 'Entertainment',
    price: { recurring: 9.99 },
    duration: 'P1M',
  },
  {
    business_id: 'pass-movies-trial',
    static_id: 'MOVIES_MONTH_FREE_TRIAL',
    productId: 'qortv.movies.month.subs.01',
    item_type: 'TRIAL_SUBSCRIPTION',
    category: 'MOVIES',
    name: 'Movies',
    price: { recurring: 11.99 },
    duration: 'P7D',
  },
  {
    business_id: 'pass-sports',
    static_id: 'SPORTS_MONTH',
    productId: 'qortv.sports.month.subs.01',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'SPORTS',
    name: 'Sports',
    price: { recurring: 33.99 },
    duration: 'P1M',
  },
  {
    business_id: 'pass-sports-day',
    static_id: 'SPORTS_PASS_DAY',
    productId: 'qortv.sports.day.01',
    item_type: 'NON_RECURRING_PASS',
    category: 'SPORTS',
    name: 'Sports Day',
    price: { 'non-recurring': 11.98 },
  },
  {
    business_id: 'pass-kids',
    static_id: 'KIDS_MONTH',
    productId: 'qortv.kids.month.subs.01',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'KIDS',
    name: 'Kids',
    price: { recurring: 5.99 },
    duration: 'P1M',
  },
  {
    business_id: KAVOR,
    static_id: 'KAVOR_MONTH',
    productId: 'qortv.kavor.month.subs.01',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'HD',
    name: 'Kavor',
    price: { recurring: 5 },
    duration: 'P1M',
  },
];

export const currencyOf = (territory?: string) => (territory === 'GB' ? 'GBP' : 'EUR');

const LANGUAGES: Record<Territory, string> = { GB: 'en-GB', IE: 'en-IE', DE: 'de-DE', IT: 'it-IT' };
export const formatPrice = (price: number, territory: Territory) =>
  new Intl.NumberFormat(LANGUAGES[territory], { style: 'currency', currency: currencyOf(territory) }).format(price);
