import { registerServices } from '../../test/services';
import { getLabel } from '../labels/getLabel';
import { getMyTVData, getPersonalisedRecsAssets } from './ContentService';
import { myTvData } from './myTvData';
import type { CmsNode } from './nodes';

beforeEach(() => registerServices());
const recommendations = jest.spyOn(myTvData, 'getPersonalisedRecs');
const assets: CmsNode[] = [{ type: 'ASSET/PROGRAMME', attributes: { title: 'Quiet Orbit' } }];

test.each([
  ['a user with a history', { assets }, [expect.objectContaining({ title: 'Quiet Orbit' })]],
  ['a user without one', { assets, defaultProfile: true }, [{ coldProfile: true }]],
  ['a section without any', { assets: [] }, [{ coldProfile: true }]],
])('recommendations for %s', async (_, answer, expected) => {
  recommendations.mockResolvedValue(answer);
  expect(await getPersonalisedRecsAssets('MOVIES', true)).toEqual(expected);
  expect(recommendations).toHaveBeenCalledWith('MOVIES', true);
});

test.each([
  ['the text of the service', { responseText: { message: 'Busy' } }, 'Busy'],
  ["the text in the client's error", { response: { status: 503, body: { message: 'Busy' } } }, 'Busy'],
  ['a text of its own', new Error('No connection'), undefined],
])('a failure of the recommendations has %s', async (_, failure, message) => {
  recommendations.mockRejectedValue(failure);
  const errorDetail = getLabel('grid.error.recommendations.api_error');
  const refusal = { errorDetail, responseText: { message: message ?? errorDetail } };
  await expect(getPersonalisedRecsAssets('MOVIES')).rejects.toEqual({ ...refusal, cause: failure });
});

test("a missing record has nothing of the user's", async () => {
  expect(await getMyTVData(true, null)).toBeNull();
});
