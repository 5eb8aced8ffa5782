import { getNestedPropOrNull } from '../objects';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

/** Where each address has its path in the configuration's "hexo" block. */
const PATHS = {
  HEXO_MENU_URL: 'menu',
  HEXO_NODE_URL: 'node',
  HEXO_SLE_URL: 'sle',
  HEXO_NODE_UUID_URL: 'nodeByUuid',
  HEXO_NODE_CONTENTID_URL: 'nodeByContentId',
  HEXO_CHANNELS_URL: 'channels',
  HEXO_DEEPLINK_LINEAR_URL: 'deeplinks.channels',
  HEXO_DEEPLINK_VOD_URL: 'deeplinks.vods',
  HEXO_DEEPLINK_SERIES_URL: 'deeplinks.series',
  HEXO_DEEPLINK_TRAILERS_URL: 'deeplinks.trailers',
  HEXO_QUERY_URL: 'query',
  HEXO_SLUG_URL: 'nodeBySlug',
  HEXO_NODE_PROVIDER_SERIES: 'providerSeriesId',
  HEXO_PROVIDER_VARIANT_ID: 'providerVariantId',
  HEXO_NODES_ENTITY: 'nodesEntity',
  HEXO_MULTIPLE_NODE_BY_SINGLE_UUID: 'multipleNodesBySingleUuid',
  HEXO_WIDGET_URL: 'widget',
  HEXO_LABEL_URL: 'label',
  HEXO_LANGUAGE_URL: 'language',
  HEXO_CHROMECAST_SPLASH_IMAGES_URL: 'chromecastSplashPage.splashImages',
  HEXO_CHROMECAST_KIDS_SPLASH_IMAGES_URL: 'chromecastSplashPage.kidsSplashImages',
  HEXO_DATA_PRIVACY_URL: 'dataPrivacy',
  // The document spells it so.
  HEXO_DEVICEMANAGEMENT_DEVICEIMAGE_URL: 'deviceManagmentdeviceImage',
  HEXO_AUDIO_SUBTITLE_URL: 'audioSubtitle',
  HEXO_IMMERSIVE_ANDROID_LANDSCAPE: 'immersiveAndroidLandscape',
  HEXO_IMMERSIVE_ANDROID_PORTRAIT: 'immersiveAndroidPortrait',
  HEXO_IMMERSIVE_IOS_LANDSCAPE: 'immersiveIosLandscape',
  HEXO_IMMERSIVE_IOS_PORTRAIT: 'immersiveIosPortrait',
  HEXO_IMMERSIVE_LANDSCAPE: 'immersiveLandscape',
  HEXO_IMMERSIVE_PORTRAIT: 'immersivePortrait',
  HEXO_ITUNES_PRODUCT_MAPPING: 'itunesProductMapping',
  HEXO_GOOGLE_BILLING_PRODUCT_MAPPING: 'googleBillingProductMapping',
  HEXO_AMAZON_PRODUCT_MAPPING: 'amazonBillingProductMapping',
  HEXO_TERMS_OF_USE_URL: 'termsOfUse',
  HEXO_UPSELL_PAGE: 'upsellPage',
  HEXO_UPSELL_BACKGROUND_IMAGES: 'upsellBackgroundImages',
  HEXO_PLAN_PICKER_FREE_IMGS: 'planPickerFreeImgs',
  HEXO_PLAN_PICKER_PREMIUM_IMGS: 'planPickerPremiumImgs',
  HEXO_UPSELL_BACKGROUND_FALLBACK_IMAGE: 'upsellBackgroundFallbackImage',
  HEXO_PRODUCT_STATIC_MAPPING: 'productStaticMapping',
  HEXO_WELCOME_SCREEN_VIDEO: 'welcomeScreenVideo',
  HEXO_SLE_BINGE: 'sleBinge',
};

export type HexoConfig = Readonly<
  Record<keyof typeof PATHS | 'HEXO_ROOT' | 'HEXO_VERSION' | 'HEXO_HOME_URL', string> & {
    HEXO_NODE_TIMEOUTS: unknown;
    HEXO_CHANNELS_PARAMS: Record<string, string | number | boolean> | null;
  }
>;

/** The addresses of the content-management service. Root, version and path are joined as they are; without a path, none. */
export class HexoConfigService {
  private readonly config: HexoConfig;

  constructor(document?: { hexo?: unknown } | null) {
    const hexo = document?.hexo;
    if (!hexo) throw new Error('HEXO Config could not be initialised');
    const textAt = (path: string) => getNestedPropOrNull<string>(hexo, path) ?? '';
    const root = textAt('root');
    const version = textAt('version');
    const urls = Object.fromEntries(
      Object.entries(PATHS).map(([name, place]) => {
        const path = textAt(`${place}.path`);
        return [name, path && root + version + path];
      }),
    ) as Record<keyof typeof PATHS, string>;

    this.config = {
      ...urls,
      HEXO_ROOT: root,
      HEXO_VERSION: version,
      HEXO_HOME_URL: `${urls.HEXO_NODE_URL}/group_id/Home`,
      HEXO_NODE_TIMEOUTS: getNestedPropOrNull(hexo, 'node.timeout'),
      HEXO_CHANNELS_PARAMS: getNestedPropOrNull(hexo, 'channels.params'),
    };
  }

  getConfig = () => this.config;

  /** The bare version, such as "v3". */
  getVersion = () => this.config.HEXO_VERSION.replaceAll('/', '');
}

/** Puts the addresses of this document in the place of earlier ones. */
export function initialiseHexoConfigUtil(document: ConstructorParameters<typeof HexoConfigService>[0]): void {
  const service = new HexoConfigService(document);
  if (ServiceLocator.has(ServiceTokens.HEXO_CONFIG)) ServiceLocator.unregister(ServiceTokens.HEXO_CONFIG);
  ServiceLocator.register(ServiceTokens.HEXO_CONFIG, service);
}

/** Fails before the configuration has loaded. */
export const getHexoConfig = () => ServiceLocator(ServiceTokens.HEXO_CONFIG).getConfig();
export const getHexoConfigVersion = () => ServiceLocator(ServiceTokens.HEXO_CONFIG).getVersion();
