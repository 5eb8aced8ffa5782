import { updateOrientation } from '../state/screenDimensions';
import { getStore } from '../state/store';

export const JSDimensionsModule = {
  updateScreenSize(height?: number, width?: number): void {
    if (height && width) getStore().dispatch(updateOrientation(height, width, width > height));
  },
};
