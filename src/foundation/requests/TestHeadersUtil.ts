import { AppConfig } from '../AppConfig';

type Headers = Record<string, string>;

let headers: Headers = {};
let areSentInThisBuild = false;

/** Headers that testers add to all requests. They last until they are removed or the app ends. */
export const TestHeadersUtil = {
  init({ shouldAddTestHeaders }: { shouldAddTestHeaders: boolean }): void {
    areSentInThisBuild = shouldAddTestHeaders;
  },

  addHeader(name: string, value: string): void {
    headers[name] = value;
  },

  removeHeaders(): void {
    headers = {};
  },

  getHeaders: (): Headers => ({ ...headers }),

  /** None, except in builds for testing. */
  getHeadersToSend: (): Headers => (areSentInThisBuild || AppConfig.isMockEnv ? headers : {}),
};
