import type { AppModule } from '../host/appContract';
import { refreshMyTv } from '../mytv/MyTvRoutes';
import { getStore } from '../state/store';

export const JSMyTvModule: AppModule<'JSMyTvModule'> = {
  refresh: () => getStore().dispatch(refreshMyTv()),
};
