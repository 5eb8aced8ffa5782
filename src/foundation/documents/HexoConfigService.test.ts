import { HexoConfigService } from './HexoConfigService';

const hexo = {
  root: 'https://cms.example',
  version: '/v3/',
  menu: { path: 'menu' },
  node: { path: 'nodes', timeout: [1000, 2000] },
  channels: { path: 'channels', params: { from: 0 } },
  deeplinks: { vods: { path: 'vod?id=' } },
};

test('joins root, version and path as they are; a page without a path has no link', () => {
  const service = new HexoConfigService({ hexo });
  expect(service.getConfig()).toMatchObject({
    HEXO_MENU_URL: 'https://cms.example/v3/menu',
    HEXO_HOME_URL: 'https://cms.example/v3/nodes/group_id/Home',
    HEXO_DEEPLINK_VOD_URL: 'https://cms.example/v3/vod?id=',
    HEXO_DATA_PRIVACY_URL: '',
    HEXO_NODE_TIMEOUTS: [1000, 2000],
    HEXO_CHANNELS_PARAMS: { from: 0 },
  });
  expect(service.getVersion()).toBe('v3');
});

test.each([undefined, null, {}])('refuses %p, which describes no service', (document) => {
  expect(() => new HexoConfigService(document)).toThrow('HEXO Config could not be initialised');
});
