import type { Answer, RequestOptions } from '../ott';
import type { Generation } from './client';
import { PlaybackService } from './PlaybackService';
import { VideoDeviceCapabilities } from './VideoDeviceCapabilities';

const { NONE_HLS, DASH } = VideoDeviceCapabilities;
const film = { contentId: 'film', providerVariantId: 'variant' };

function create(options: object = {}, generation?: Generation, lockout?: object, status = 200) {
  const sent: { url: string; headers: object; body: object }[] = [];
  const request = async (url: string, { headers, body }: RequestOptions = {}) => {
    sent.push({ url, headers: headers!, body: JSON.parse(body!) as object });
    return { status, headers: {}, body: { errorCode: 'OVP_00311' }, requestURL: url };
  };
  /** The token comes when the test lets it. */
  let supplyToken: () => void = () => undefined;
  const token = new Promise<void>((resolve) => (supplyToken = resolve));
  const ovpTokenService = {
    storeToken: jest.fn(),
    tokenize:
      <Args extends unknown[]>(send: (userToken: string, ...args: Args) => Promise<Answer>) =>
      async (...args: Args) => {
        await token;
        return send('token', ...args);
      },
  };
  const service = PlaybackService.createInstance(
    {
      endpoints: { playback: { getVODAsset: 'vod', getLiveContent: 'live', getShortformAsset: 'trailer' } },
      territory: 'GB',
      provider: 'QOR',
      proposition: 'QORTV',
      deviceType: 'MOBILE',
      devicePlatform: 'IOS',
      ...options,
    },
    { request, ovpTokenService, generation },
    lockout as never,
  );
  return { service, sent, supplyToken };
}

test('a trailer is asked for without a token', async () => {
  const { service, sent } = create({ capabilities: [DASH, NONE_HLS], deviceModel: '' });
  await service.getShortFormAsset({ contentId: 'trailer-1', coppa: false });
  const type = 'application/vnd.trailer-vod.v1+json';
  expect(sent).toEqual([
    {
      url: 'trailer',
      headers: {
        'X-ZelOTT-Provider': 'QOR',
        'X-ZelOTT-Territory': 'GB',
        'X-ZelOTT-Agent': 'qortv.mobile.ios',
        'X-ZelOTT-Proposition': 'QORTV',
        'X-ZelOTT-Platform': 'IOS',
        'X-ZelOTT-Device': 'MOBILE',
        'X-ZelOTT-COPPA': false,
        Accept: type,
        'Content-Type': type,
      },
      body: {
        device: { capabilities: [DASH, NONE_HLS], model: 'IOS' },
        client: { thirdParties: [] },
        contentId: 'trailer-1',
      },
    },
  ]);
});

test.each([
  [undefined, 'true'],
  [null, 'true'],
  ['1234', 'false'],
  ['', 'false'],
])('with the PIN %p the override is %s', async (pin, override) => {
  const { service, sent, supplyToken } = create();
  supplyToken();
  await service.getVODAsset(film, pin);
  expect(sent[0]).toMatchObject({ headers: { 'X-ZelOTT-PinOverride': override }, body: film });
  expect((sent[0]!.body as { parentalControlPin?: string }).parentalControlPin).toBe(pin ?? undefined);
  expect(sent[0]!.body).not.toHaveProperty('device.capabilities');
});

test('the codec that is chosen while a request waits for its token counts', async () => {
  const capabilities = [NONE_HLS, { ...DASH, acodec: 'EAC3' }, DASH];
  const { service, sent, supplyToken } = create({ capabilities });
  const answer = service.getLiveContent('1');
  service.setAudioCodec('EAC3');
  service.setAudioCodec('EAC3');
  supplyToken();
  await answer;
  const loud = [NONE_HLS, DASH].map((capability) => ({ ...capability, acodec: 'EAC3' }));
  expect(sent[0]!.body).toMatchObject({ device: { capabilities: [...loud, NONE_HLS, DASH] } });
  expect(capabilities).toHaveLength(3);

  service.setAudioCodec('AAC');
  await service.getLiveContent('1', null, null);
  expect(sent[1]!.body).toMatchObject({ device: { capabilities: [NONE_HLS, DASH] } });
  expect(sent[1]!.body).not.toHaveProperty('pass');
});

test('the older generation knows neither COPPA nor the device model', async () => {
  const { service, sent, supplyToken } = create({ deviceModel: 'Phone 7' }, 'older');
  supplyToken();
  await service.getVODAsset({ ...film, coppa: true }, '1234');
  expect(sent[0]).toMatchObject({ headers: { 'x-zelott-pinOverride': 'false' }, body: { device: { model: 'IOS' } } });
  expect(Object.keys(sent[0]!.headers).join()).not.toMatch(/coppa/i);
});

test('a lockout gets the whole playout with its PIN, and alone decides what becomes of it', async () => {
  const lockout = {
    requestWithParentalPinLockout: jest.fn((playout: Promise<Answer>, pin?: string) =>
      playout.then(
        ({ status }) => [pin, status],
        ({ name }: Error) => [pin, name],
      ),
    ),
  };
  const refused = create({}, 'newer', lockout, 500);
  const outcome = refused.service.getVODAsset(film, '1234');
  expect(lockout.requestWithParentalPinLockout).toHaveBeenCalled();
  refused.supplyToken();
  expect(await outcome).toEqual(['1234', 500]);
  const unknown = create({}, 'newer', lockout, 403);
  unknown.supplyToken();
  expect(await unknown.service.getLiveContent('1')).toEqual([undefined, 'UnknownDeviceIdError']);
});
