import { Dimensions } from 'react-native';
import { slice } from './slice';

export const ScreenDimensionsActionTypes = {
  UPDATE_ORIENTATION: 'screenDimensions/UPDATE_ORIENTATION',
  UPDATE_SIZE_CLASS: 'screenDimensions/UPDATE_SIZE_CLASS',
} as const;

type Size = Readonly<{ height: number; width: number; isLandscape: boolean }>;
type SizeClass = Readonly<{ isWidthWide: boolean; isHeightTall: boolean }>;
export type ScreenDimensionsState = Size & SizeClass & Readonly<{ onOrientationChanged: boolean }>;

function getInitialState(): ScreenDimensionsState {
  const { height, width } = Dimensions.get('window');
  return {
    height,
    width,
    isLandscape: width > height,
    isWidthWide: false,
    isHeightTall: false,
    onOrientationChanged: false,
  };
}

export const screenDimensions = slice(getInitialState, {
  [ScreenDimensionsActionTypes.UPDATE_ORIENTATION]: (state, { height, width, isLandscape }: Size) => ({
    height,
    width,
    isLandscape,
    onOrientationChanged: isLandscape !== state.isLandscape,
  }),
  [ScreenDimensionsActionTypes.UPDATE_SIZE_CLASS]: (_, { isWidthWide, isHeightTall }: SizeClass) => ({
    isWidthWide,
    isHeightTall,
  }),
});

export const updateOrientation = (height: number, width: number, isLandscape: boolean) => ({
  type: ScreenDimensionsActionTypes.UPDATE_ORIENTATION,
  height,
  width,
  isLandscape,
});
export const updateSizeClass = ({ isWidthWide, isHeightTall }: SizeClass) => ({
  type: ScreenDimensionsActionTypes.UPDATE_SIZE_CLASS,
  isWidthWide,
  isHeightTall,
});
