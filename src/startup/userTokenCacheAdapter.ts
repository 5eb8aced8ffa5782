import type { CacheItem } from '../ott';

type UserTokenItem = CacheItem<{ userToken: string }>;

type Collaborators = {
  /** Milliseconds. */
  timeService: { getUnixTime(): Promise<number> };
  userTokenCache: {
    getValue(): Promise<string | null>;
    setValue(key: string, token: string): Promise<unknown>;
    removeValue(key?: string): Promise<unknown>;
  };
};

/** Shows the stored user token of the video platform to the client libraries as an item of their cache. */
export function userTokenCacheAdapter({ timeService, userTokenCache }: Collaborators) {
  let item: UserTokenItem | null | undefined;
  return {
    async getValue(): Promise<UserTokenItem | null> {
      const userToken = await userTokenCache.getValue();
      if (!userToken) return null;
      item ??= { lastModifiedDate: await timeService.getUnixTime(), isValid: true };
      item.data = { ...item.data, userToken };
      return item;
    },
    async setValue(key: string, newItem?: UserTokenItem | null): Promise<void> {
      item = newItem;
      await (newItem?.data ? userTokenCache.setValue(key, newItem.data.userToken) : userTokenCache.removeValue(key));
    },
    removeValue: (key?: string) => userTokenCache.removeValue(key),
  };
}
