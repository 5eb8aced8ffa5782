import type { PreferenceKey } from '../../host/contract';
import { shallowPromiseError } from '../async';
import { type ConfigurationService, type DocumentOptions, remoteDocument } from './ConfigurationService';
import type { SwitchTree } from './featureToggles';
import { isObject, keySort } from '../objects';
import type { Patience } from '../patience';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

type Options = DocumentOptions & {
  isReleaseEnv: boolean;
  isMockEnv: boolean;
  /** The host's preference that keeps the switches. */
  storageKey: PreferenceKey;
};

const hasSwitch = (section: object): boolean =>
  Object.values(section).some((value) => typeof value === 'boolean' || (isObject(value) && hasSwitch(value)));

function checkForSwitches(document: object): void {
  if (!hasSwitch(document)) throw new Error('There is no switch in features.json');
}

const preferences = () => ServiceLocator(ServiceTokens.PREFERENCES);

export class FeatureSwitchService {
  private readonly options: Options;
  private readonly document: ConfigurationService<SwitchTree>;

  constructor(options: Options) {
    this.options = options;
    this.document = remoteDocument(options, 'features.json', checkForSwitches);
  }

  /** The switches of this start-up. Builds for testing keep those that the device has, and take only new ones over. */
  async fetch(territory: string, patience?: Patience): Promise<SwitchTree> {
    const { isReleaseEnv, isMockEnv, storageKey } = this.options;
    const document = await this.document.getConfig(territory, patience);
    const onDevice = isReleaseEnv || isMockEnv ? null : await shallowPromiseError(preferences().getValue)(storageKey);
    const switches = keySort({ ...document, ...onDevice }, true);
    this.save(switches);
    return switches;
  }

  save(switches: SwitchTree): void {
    preferences().setObject(this.options.storageKey, switches);
  }
}
