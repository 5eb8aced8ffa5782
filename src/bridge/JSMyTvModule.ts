import { refreshMyTv } from '../mytv/MyTvRoutes';
import { getStore } from '../state/store';

export const JSMyTvModule = { refresh: () => getStore().dispatch(refreshMyTv()) };
