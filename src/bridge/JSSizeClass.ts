import { updateSizeClass } from '../state/screenDimensions';
import { getStore } from '../state/store';

export const JSSizeClass = {
  receiveSizeClass(sizeClass?: Parameters<typeof updateSizeClass>[0] | null): void {
    if (sizeClass) getStore().dispatch(updateSizeClass(sizeClass));
  },
};
