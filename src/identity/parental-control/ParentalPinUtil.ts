import { sha256 } from '@noble/hashes/sha2.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { ServiceLocator, ServiceTokens } from '../../foundation/ServiceLocator';

/** The digest of a PIN as the video platform makes it, in Base64; empty without a PIN. */
export function hashPin(pin?: string | null): string {
  if (!pin) return '';
  const { deviceType } = ServiceLocator(ServiceTokens.DEVICE_INFO);
  const digest = sha256(utf8ToBytes(`${deviceType}${getConfigValue(ConfigConstants.PLATFORM)}${pin}`));
  return btoa(String.fromCharCode(...digest));
}
