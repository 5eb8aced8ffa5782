import type { AppModule } from '../host/appContract';
import { updateOrientation } from '../state/screenDimensions';
import { getStore } from '../state/store';

export const JSDimensionsModule: AppModule<'JSDimensionsModule'> = {
  updateScreenSize(height, width) {
    if (height && width) getStore().dispatch(updateOrientation(height, width, width > height));
  },
};
