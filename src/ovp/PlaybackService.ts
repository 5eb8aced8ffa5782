import { type Answer, singletonFromFactory } from '../ott';
import {
  createClient,
  type Endpoint,
  type Operations,
  operationsUnder,
  type OvpServiceDependencies,
  type OvpServiceOptions,
} from './client';
import { refusal, throwOvpErrors, UnknownDeviceIdError } from './errors';
import { apiContentTypeConstants, OVPConstants } from './OVPConstants';
import { audioFormatTypes, type DeviceCapability } from './VideoDeviceCapabilities';

type PlaybackOptions = OvpServiceOptions<{ playback: Endpoint }> & {
  country?: string;
  capabilities?: readonly DeviceCapability[];
  maxVideoFormat?: unknown;
  deviceModel?: string;
  thirdParties?: readonly unknown[];
  timeShiftEnabled?: boolean;
};
type Asset = { contentId: string; providerVariantId?: string; coppa?: boolean };
type Pin = string | null;
/** Gets the request for a playout, and decides whether the caller sees its answer or a lockout. */
type Lockout = { requestWithParentalPinLockout(playout: Promise<Answer>, pin?: Pin): Promise<Answer> };

const errors = [refusal(403, OVPConstants.UNKNOWN_DEVICE_ID_ERROR_CODE, UnknownDeviceIdError)];
const playback = operationsUnder();
const whole = (answer: Answer) => answer;

/** Asks what the player needs to play something, and tells the platform that it is being played. */
export const PlaybackService = singletonFromFactory(
  (
    options: PlaybackOptions = { endpoints: null },
    dependencies: OvpServiceDependencies,
    parentalPinLockout?: Lockout | null,
  ) => {
    const { territory, country, provider, proposition, deviceType, devicePlatform, deviceModel } = options;
    const isNewer = dependencies.generation !== 'older';
    const agent = [proposition, deviceType, devicePlatform].join('.');
    const client = { thirdParties: options.thirdParties ?? [] };
    let { capabilities } = options;
    const device = {
      // Read when a request goes out: the codec can change while it waits for its token.
      get capabilities() {
        return capabilities;
      },
      maxVideoFormat: options.maxVideoFormat,
      model: (isNewer && deviceModel) || devicePlatform,
    };
    const values = (own: object, coppa?: boolean) => ({ territory, provider, ...own, ...(isNewer && { coppa }) });

    const protectedByPin = (pin?: Pin, coppa?: boolean) => ({
      ottValues: values(
        { agent: agent.toLowerCase(), country, parentalPinOverride: String(pin === undefined || pin === null) },
        coppa,
      ),
      errors,
      result: whole,
      ...(parentalPinLockout && { checkedBy: throwOvpErrors(errors) }),
    });
    const assetBody = ({ contentId, providerVariantId }: Asset, parentalControlPin?: Pin) => ({
      device,
      client,
      contentId,
      providerVariantId,
      parentalControlPin: parentalControlPin ?? undefined,
    });
    const position = (streamPosition: number, coppa?: boolean) => ({
      ottValues: values({ agent }, coppa),
      body: { streamPosition },
    });

    const operations = {
      getShortFormAsset: (asset: Asset) =>
        playback('POST', 'trailer-vod', {
          address: 'getShortformAsset',
          token: false,
          ottValues: values(
            { agent: agent.toLowerCase(), country, proposition, device: deviceType, platform: devicePlatform },
            asset.coppa,
          ),
          body: assetBody(asset),
          checkedBy: 'request',
        }),
      getVODAsset: (asset: Asset, pin?: Pin) =>
        playback('POST', apiContentTypeConstants.PLAY_VOD, {
          address: 'getVODAsset',
          body: assetBody(asset, pin),
          ...protectedByPin(pin, asset.coppa),
        }),
      getEventAsset: (asset: Asset, pin?: Pin) =>
        playback('POST', 'playevent', {
          address: 'getEventAsset',
          body: assetBody(asset, pin),
          ...protectedByPin(pin, asset.coppa),
        }),
      getLiveContent: (serviceKey: string, pin?: Pin, passActivationObject?: object | null, coppa?: boolean) =>
        playback('POST', 'playlive', {
          address: 'getLiveContent',
          body: {
            serviceKey,
            device,
            client: { ...client, timeShiftEnabled: options.timeShiftEnabled ?? false },
            parentalControlPin: pin ?? undefined,
            pass: passActivationObject ?? undefined,
          },
          ...protectedByPin(pin, coppa),
        }),
      sendHeartbeat: (url: string, streamPosition: number, coppa?: boolean) =>
        playback(`PUT ${url}`, 'heartbeat', { ...position(streamPosition, coppa), checkedBy: 'request' }),
      stopStream: (url: string, streamPosition: number, coppa?: boolean) =>
        playback(`PUT ${url}`, 'stopstream', { ...position(streamPosition, coppa), checkedBy: 'caller' }),
    } satisfies Operations;

    const endpoint = { ...options.endpoints?.playback, hostname: '' };
    const playouts = createClient('PlaybackService', operations, endpoint, options, dependencies);
    /** The PIN is the second argument of each. */
    const judged = <Args extends [unknown, Pin?, ...unknown[]]>(play: (...args: Args) => Promise<Answer>) =>
      parentalPinLockout
        ? (...args: Args) => parentalPinLockout.requestWithParentalPinLockout(play(...args), args[1])
        : play;
    return {
      ...playouts,
      getVODAsset: judged(playouts.getVODAsset),
      getEventAsset: judged(playouts.getEventAsset),
      getLiveContent: judged(playouts.getLiveContent),
      /** Offers each stream with this sound first, and then with AAC, which every device plays. */
      setAudioCodec(audioCodec: string): void {
        const usual = (capabilities ?? []).filter(({ acodec }) => acodec === audioFormatTypes.AAC);
        const preferred =
          audioCodec === audioFormatTypes.AAC ? [] : usual.map((capability) => ({ ...capability, acodec: audioCodec }));
        capabilities = [...preferred, ...usual];
      },
    };
  },
);
