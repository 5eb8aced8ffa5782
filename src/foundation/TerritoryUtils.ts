import type { Territory } from '../host/contract';
import { host } from '../host/host';
import { mergePPT as merge } from '../ott';
import { AppConfig } from './AppConfig';
import { ConfigConstants } from './documents/ConfigConstants';
import { getConfigValue } from './documents/ConfigService';
import { isObject } from './objects';

/** In the mock environment the configuration can name another territory than the build's. */
const territoryInForce = () =>
  (AppConfig.isMockEnv && getConfigValue(ConfigConstants.TERRITORY)) || AppConfig.BUILD_TERRITORY;

export const TerritoryUtils = {
  /** The territory's own entry, else the default one. Of two records, the territory's is laid over the default one. */
  select<Value>(map: { default: Value } & { [T in Territory]?: NoInfer<Value | Partial<Value>> }): Value {
    const territory = territoryInForce();
    if (!Object.hasOwn(map, territory)) return map.default;
    const own = map[territory as Territory];
    return (isObject(own) && isObject(map.default) ? { ...map.default, ...own } : own) as Value;
  },
};

/**
 * The values that apply to this build, as one flat record, from a tree whose branches are named by providers,
 * propositions, territories or "default".
 */
export function mergePPT<Merged extends object>(map: { default: Merged; [name: string]: object }): Merged;
export function mergePPT(map: object): Record<string, unknown>;
export function mergePPT(map: object) {
  const { provider, proposition, territory } = host.RNInitialisation;
  return merge(provider, proposition, territory, { ...map });
}
