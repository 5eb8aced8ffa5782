import { type ComponentType, memo } from 'react';
import { identified } from './identified';

type Identified = { testID?: string; accessibilityLabel?: string };

/** Draws the component again only when one of its props changes, and identifies it as all elements are. */
export function AccessibilityComponent<Props extends Identified>(Component: ComponentType<Props>) {
  return memo(function Accessible(props: Props) {
    return <Component {...props} {...identified(props.testID, props.accessibilityLabel)} />;
  });
}
