import { ConfigConstants } from '../documents/ConfigConstants';
import { getConfigValue } from '../documents/ConfigService';
import { capitalizeFirstLetter } from '../texts';

type Value = string | null;
export type OttValues = {
  provider: Value;
  proposition: Value;
  territory: Value;
  platform: Value;
  device: Value;
  language?: string;
};

/** With the prefix as headers of a request, without it as options of a client. */
export function ottHeaders(options: { withPrefix: true; language?: Value }): Record<string, Value>;
export function ottHeaders(options: { withPrefix: false; language?: Value }): OttValues;
export function ottHeaders({ withPrefix, language }: { withPrefix: boolean; language?: Value }) {
  const values: OttValues = {
    provider: getConfigValue(ConfigConstants.PROVIDER),
    proposition: getConfigValue(ConfigConstants.PROPOSITION),
    territory: getConfigValue(ConfigConstants.TERRITORY),
    platform: getConfigValue(ConfigConstants.PLATFORM),
    device: getConfigValue(ConfigConstants.DEVICE),
  };
  if (language) values.language = language;
  if (!withPrefix) return values;
  return Object.fromEntries(
    Object.entries(values).map(([key, value]) => [`X-ZelOTT-${capitalizeFirstLetter(key)}`, value]),
  );
}
