import { Platform } from 'react-native';

export const isIOS = (): boolean => Platform.OS === 'ios';
export const isAndroid = (): boolean => Platform.OS === 'android';

/** The platform's own value. */
export const select = <T>(map: { ios: T; android: T }): T => (isIOS() ? map.ios : map.android);
