/**
 * Picks, from a tree whose branches are named by providers, propositions, territories or "default", what applies to
 * this build: one flat record by leaf name. The leaf under more names wins, the first of equals.
 */
export function mergePPT(
  provider: string,
  proposition: string,
  territory: string,
  tree: object | null | undefined,
): Record<string, unknown> {
  const names = [provider, proposition, territory];
  const merged: Record<string, unknown> = {};
  const depths = new Map<string, number>();
  const walk = (node: object, depth: number) => {
    for (const [key, value] of Object.entries(node) as [string, unknown][]) {
      if (typeof value === 'object' && value !== null) {
        if (key === 'default') walk(value, depth);
        else if (names.includes(key)) walk(value, depth + 1);
      } else if (depth > (depths.get(key) ?? -1)) {
        merged[key] = value;
        depths.set(key, depth);
      }
    }
  };
  walk(tree ?? {}, 0);
  return merged;
}
