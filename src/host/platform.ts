import { Platform } from 'react-native';

export const isIOS = (): boolean => Platform.OS === 'ios';
export const isAndroid = (): boolean => Platform.OS === 'android';

export const selectByPlatform = <T>(map: { ios: T; android: T }): T => (isIOS() ? map.ios : map.android);
