import type { AppModule } from '../host/appContract';
import { updateSizeClass } from '../state/screenDimensions';
import { getStore } from '../state/store';

export const JSSizeClass: AppModule<'JSSizeClass'> = {
  receiveSizeClass(sizeClass) {
    if (sizeClass) getStore().dispatch(updateSizeClass(sizeClass));
  },
};
