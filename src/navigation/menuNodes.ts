import { constructNodeEndpoint } from '../catalogue/adapters/AdapterUtils';
import { getNestedArray, isRecord } from '../foundation/objects';

type Attribute = 'alias' | 'title' | 'sectionNavigation' | 'showWhenLoggedIn' | 'showWhenLoggedOut' | 'slug' | 'url';

/** An entry of the menu document, or a page that one leads to. Any part of it can be missing. */
export type MenuNode = Readonly<{
  id: string;
  type: string;
  attributes?: { readonly [Name in Attribute]?: string | null } | null;
}>;

export const getRelated = (node: unknown, relation: 'items' | 'images'): MenuNode[] =>
  getNestedArray<MenuNode>(node, ['relationships', relation, 'data']).filter(isRecord);

export const getChildren = (node: unknown): MenuNode[] => getRelated(node, 'items');

/** Where the page of an entry is: that page is its first child. */
export function getEndpoint(node?: MenuNode): string | null {
  const id: unknown = getChildren(node)[0]?.id;
  return typeof id === 'string' ? constructNodeEndpoint(id) : null;
}
