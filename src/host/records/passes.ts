import type { ImageSourcePropType } from 'react-native';

/** A shortcut on the device's home screen, to the section of a pass. */
export type DynamicShortcutItem = Readonly<{ sectionNavigation: string; type: string; localizedTitle: string }>;

/** A pass that the user holds. */
export type PassRecord = Readonly<{
  productStaticId: string;
  businessId: string | null;
  title: string | null;
  message: string;
  isApple: boolean;
  image: ImageSourcePropType;
  color: string | null;
  dynamicShortcutItem: DynamicShortcutItem | null;
  currency?: string;
  price?: number;
  billingType: string;
  saleable: boolean;
  /** Null while it goes on by itself, or when nobody knows. */
  endsAt: string | null;
}>;

export type PassPriceRecord = Readonly<{
  currencySymbol: string;
  /** A period code such as "P1M" for the app store, a number of days for the service's own billing. */
  duration: string | number | null;
  durationCode?: string;
  price: number | string;
  formattedPrice: string;
  /** Nothing for a trial of the service's own billing. */
  recurring?: boolean;
  /** `introductoryDuration` is in days. */
  introductoryPriceInfo?: Readonly<{ price: number; introductoryDuration: number; isFreeTrial: boolean }>;
}>;

/** A pass on sale through the service's own billing, as the host shows it. */
export type BillingPassRecord = Readonly<{
  legalText: string;
  subtitle: string | null;
  buttonText: string;
  passName: string | null;
  productType: string;
  priceData: PassPriceRecord;
  promotionCategory: string | null;
  sectionNavigation: string | null;
  staticId: string | null;
  productId: string | null;
  ticketUrl: string | null;
  recurringTypeText: string;
  recurringTypeBoldText: string;
}>;

/** The offer of the add-on, with a pass or on its own. */
export type KavorUpsellRecord = Readonly<{
  productId: string;
  staticId: string;
  priceData: PassPriceRecord;
  kavorTicketUrl: string | null;
  headerText: string;
  passInfoText: string;
  recurringTypeText: string;
  recurringTypeBoldText: readonly string[];
  termsText: string;
  termsLinks: Readonly<Record<string, string>>;
  purchaseText: string;
  cancelText: string;
  // With a pass only
  headlineText?: string;
  headlineBoldText?: readonly string[];
  ticketUrl?: string | null;
}>;

/** What the host's page says before an order is confirmed. */
export type PriceBasketRecord = Readonly<{
  isKavorOnlyPurchase: boolean;
  nextRenewalAmount: string;
  pointOfSaleAmount: string;
  isPinRequired: boolean;
  passName: string | null;
  /** The add-on, offered with the pass or bought on its own. */
  kavorData: KavorUpsellRecord | null;
  isTrialProduct: boolean;
  purchaseButtonText: string;
  cancelButtonText: string;
  termsText: string;
  termsLinks: Readonly<Record<string, string>>;
  staticId: string;
  productId: string | null | undefined;
  priceData: PassPriceRecord | Record<string, never>;
}>;

/** Both are empty where the service's answer was lost, and the passes held say that the order stands. */
export type OrderResult = Readonly<{ orderId: string; paymentTransactionId: string }>;

/** What a purchase page shows of a refusal: by the service's code, or in an outage by its HTTP status. */
export type PurchaseDispatcherError = { title: string; message: string; errorCode?: string; statusCode?: number };
