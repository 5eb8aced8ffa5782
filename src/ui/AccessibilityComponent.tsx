import { type ComponentType, memo } from 'react';
import { AppConfig } from '../foundation/AppConfig';
import { isAndroid } from '../host/platform';

type Identified = { testID?: string; accessibilityLabel?: string };

/**
 * Draws the component again only when one of its props changes. In mock builds on Android its test identifier is its
 * accessibility label too, so that UI automation finds it by either.
 */
export function AccessibilityComponent<Props extends Identified>(Component: ComponentType<Props>) {
  return memo(function Accessible(props: Props) {
    const { testID } = props;
    const isFoundByLabel = testID && AppConfig.isMockEnv && isAndroid();
    return <Component {...props} {...(isFoundByLabel && { accessibilityLabel: testID })} />;
  });
}
