import { getStore } from './store';

export class ReduxStoreService {
  getStore = getStore;
}
