import { TIME_ENDPOINT } from '../ott';

/**
 * Where this deployment's servers are, read at each use. The values are examples: a deployment puts its own here,
 * and tests point them at the mock back end.
 */
export const addresses = {
  mockServer: 'http://127.0.0.1:8080',
  /** Configuration, feature switches and stylesheet of all builds but production's. */
  internalConfiguration: 'https://config-stage.qortv.example',
  /** The same for production builds. */
  externalConfiguration: 'https://config.qortv.example',
  regionAndTime: TIME_ENDPOINT,
  /** Pictures of channels, by service key. */
  channelLogos: 'https://images.qortv.example',
  /** The web site's host for watching, whose links can open the app. */
  watchHost: 'watch.qortv.example',
  /** Stage labels of "IE" and "GB". */
  islandStageLabels: 'https://labels-islands-stage.qortv.example',
  /** Stage labels of "IT" and "DE". */
  continentStageLabels: 'https://labels-continent-stage.qortv.example',
};
