import type { Settings } from '../simulator/settings';
import { initialise as initialiseContent } from '../src/catalogue/client/HexoService';
import { initialise as initialiseLabels } from '../src/labels/LabelService';
import type { simulateDevice } from './device';
import { startServices } from './services';

/** Somebody is signed in, and all that passes are bought with is there. */
export async function openShop(device: ReturnType<typeof simulateDevice>, settings: Partial<Settings> = {}) {
  const choose = (changed: Partial<Settings> = {}) =>
    device.choose({ ...settings, ...changed, scene: ['signed-in', ...(changed.scene ?? settings.scene ?? [])] });
  await startServices(device, { ...settings, scene: ['signed-in'], only: '' });
  await initialiseLabels();
  initialiseContent();
  choose();
  return { choose };
}
