import { isValidArray, recordsOf } from '../foundation/arrays';
import type { DynamicShortcutItem } from '../host/records/passes';
import type { Entitlement } from '../ovp/PaymentsManagerService';
import { getStore } from '../state/store';
import { PassConstants } from './PassConstants';

type PassPrice = { recurringFull?: number; nonRecurringPointOfSale?: number; currency?: string };
/** A pass as the content-management service describes it. */
export type PassNode = {
  attributes?: {
    staticId?: string;
    businessId?: string | null;
    title?: string | null;
    sectionNavigation?: string | null;
    saleable?: boolean;
    /** The first entry counts. */
    price?: readonly PassPrice[] | null;
  } | null;
} | null;

/** A pass that the user holds, with what the catalogue tells of it. */
export type PortfolioRecord = Readonly<{
  productStaticId: string;
  businessId: string | null;
  title: string | null;
  sectionNavigation: string | null;
  name: string;
  entitlementState: string;
  endDate?: string;
  subscriptionState: string;
  billingType: string;
  /** Its place in the catalogue. */
  displayIndex: number;
  saleable: boolean;
  sourcePartner?: string;
  price: PassPrice;
  dynamicShortcutItem?: DynamicShortcutItem | null;
}>;

function adaptEntitlement(entitlement: Entitlement, nodes: readonly PassNode[]): PortfolioRecord | null {
  const { productStaticId, name, state, endDate, billingType, sourcePartner } = entitlement;
  const displayIndex = nodes.findIndex((node) => node?.attributes?.staticId === productStaticId);
  const attributes = nodes[displayIndex]?.attributes;
  if (!attributes) return null;
  return {
    productStaticId,
    businessId: attributes.businessId ?? null,
    title: attributes.title ?? null,
    sectionNavigation: attributes.sectionNavigation ?? null,
    name,
    entitlementState: state,
    endDate,
    subscriptionState: state,
    billingType,
    displayIndex,
    saleable: attributes.saleable ?? false,
    sourcePartner,
    price: attributes.price?.[0] ?? {},
  };
}

/** In the catalogue's order. What the catalogue doesn't know is left out. Null unless both are lists. */
export function adaptPortfolio(
  entitlements: readonly Entitlement[] | null | undefined,
  productCatalogue: readonly PassNode[] | null | undefined,
): PortfolioRecord[] | null {
  if (!isValidArray(entitlements) || !isValidArray(productCatalogue)) return null;
  return recordsOf(entitlements as Entitlement[])
    .map((entitlement) => adaptEntitlement(entitlement, productCatalogue))
    .filter((record) => record !== null)
    .sort((a, b) => a.displayIndex - b.displayIndex);
}

/** By this kind the host knows the app's own shortcut on the device's home screen. */
export const DeeplinkConstants = { DYNAMIC_SHORTCUT: 'qortv.appshortcut.dynamic' } as const;

/** @public A shortcut on the device's home screen, to the pass's section of the menu. */
export function buildDynamicShortcutItemForLatestPassActivated(
  pass?: Pick<PortfolioRecord, 'sectionNavigation'> | null,
): DynamicShortcutItem | null {
  const sectionNavigation = pass?.sectionNavigation;
  const { menus } = getStore().getState().menu;
  const title = sectionNavigation && menus?.find((menu) => menu.sectionNavigation === sectionNavigation)?.title;
  return title ? { sectionNavigation, type: DeeplinkConstants.DYNAMIC_SHORTCUT, localizedTitle: title } : null;
}

/** The first pass gets a shortcut on the device's home screen, unless it is the one for sports. */
export function adaptDynamicShortcutItem(
  portfolios: readonly PortfolioRecord[] | null | undefined,
): readonly PortfolioRecord[] | null {
  if (!portfolios) return null;
  const [first, ...others] = portfolios;
  if (!first || first.name === PassConstants.PASS_TYPE.SPORTS) return portfolios;
  return [{ ...first, dynamicShortcutItem: buildDynamicShortcutItemForLatestPassActivated(first) }, ...others];
}
