import { requireNativeComponent } from 'react-native';
import type { HostViews } from './contract';

/** A view that the host draws. */
export const hostView = <Name extends keyof HostViews>(name: Name) => requireNativeComponent<HostViews[Name]>(name);
