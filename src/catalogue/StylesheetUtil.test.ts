import { prepareAdapters } from '../../test/catalogue';
import { boxShadowStyles, getAspectRatio, getLiveTemplate } from './StylesheetUtil';

test('what the stylesheet has no entry for takes its default', async () => {
  await prepareAdapters();
  expect(getLiveTemplate('SPORTS')).toBe('LIST');
  expect([getLiveTemplate('constructor'), getLiveTemplate(null)]).toEqual([null, null]);
  expect(getAspectRatio('MOVIES', 'watchLivePosterImageAspectRatio')).toBe('16-9');
});

test('a shadow on iOS', () => {
  expect(boxShadowStyles({ height: -2, opacity: 0.6 })).toEqual({
    shadowOffset: { width: 0, height: -2 },
    shadowRadius: 4,
    shadowColor: '#000',
    shadowOpacity: 0.6,
  });
});
