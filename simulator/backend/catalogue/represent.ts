import type { CmsNode, Relationships } from '../../../src/catalogue/nodes';

type Relation = keyof Relationships;

/** A node with all that it is related to, of which an answer embeds what its request asked for. */
export type Entry = CmsNode & { id: string; related?: Partial<Record<Relation, () => Entry[]>> };

type Wanted = { relation: string; take: number; skip: number; within: Wanted[] };

/** Reads an expression such as "(items[take=10](items),recs)". */
function readExpression(expression: string): Wanted[] {
  let rest = expression.replace(/^\(segment=[^)]*\)/, '');
  const read = (pattern: RegExp) => {
    const [found = ''] = pattern.exec(rest) ?? [];
    rest = rest.slice(found.length);
    return found;
  };
  const readList = (): Wanted[] => {
    const wanted: Wanted[] = [];
    if (!read(/^\(/)) return wanted;
    do {
      const relation = read(/^\w+/);
      const options = new URLSearchParams(
        read(/^\[[^\]]*\]/)
          .replace(/[[\]]/g, '')
          .replaceAll(',', '&'),
      );
      const take = Number(options.get('take') || Infinity);
      wanted.push({ relation, take, skip: Number(options.get('skip')), within: readList() });
    } while (read(/^,/));
    read(/^\)/);
    return wanted;
  };
  return readList();
}

function embed({ related = {}, ...node }: Entry, wanted: Wanted[]): CmsNode {
  const relationships = wanted.map(({ relation, take, skip, within }) => {
    const entries = related[relation as Relation]?.() ?? [];
    return [relation, { data: entries.slice(skip, skip + take).map((entry) => embed(entry, within)) }] as const;
  });
  return relationships.length ? { ...node, relationships: Object.fromEntries(relationships) } : node;
}

/** The node as the service answers a request with this expression. */
export const represent = (entry: Entry, expression = ''): CmsNode => embed(entry, readExpression(expression));
