import { AppConfig } from '../foundation/AppConfig';
import { isAndroid } from '../host/platform';
import { getAccessibilityLabel, hasLabel, type LabelKey } from '../labels/getLabel';

/** The texts made for elements that show none. */
const SPOKEN: Readonly<Record<string, LabelKey>> = {
  back_button: 'navigation.back.accessibility',
  close_button: 'alert.close',
  img_channel_logo: 'accessibility.channel.logo',
};

function textFor(testID?: string): string | undefined {
  const key = testID && SPOKEN[testID];
  return key && hasLabel(key) ? getAccessibilityLabel(key) : undefined;
}

/**
 * Marks an element for UI tests, and says what a screen reader speaks for it: `spoken`, else the text made for it, else
 * whatever text is seen in it. In mock builds on Android the test identifier is spoken, so that UI automation finds the
 * element by either.
 */
export function identified(testID?: string, spoken?: string) {
  const isFoundByLabel = testID && AppConfig.isMockEnv && isAndroid();
  return { testID, accessibilityLabel: isFoundByLabel ? testID : (spoken ?? textFor(testID)) };
}
