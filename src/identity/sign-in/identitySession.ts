import { Networking } from 'react-native';
import { asyncTimeoutWrapper } from '../../foundation/async';
import { logObject } from '../../foundation/logObject';
import { PATIENCE } from '../../foundation/patience';
import { createIdentityClient } from './identityClient';

declare module 'react-native' {
  /** React Native exports it without a type. */
  const Networking: { clearCookies(done: (hadCookies: boolean) => void): void };
}

/** All cookies go: only the identity service sets some. */
export const clearCookies = (callback: (hadCookies: boolean) => void): void => Networking.clearCookies(callback);
export const clearCookiesAsPromise = (): Promise<void> => new Promise((resolve) => clearCookies(() => resolve()));

let ending: Promise<void> | undefined;

/** One end at a time; whoever asks meanwhile shares it. */
const endBy = (end: () => Promise<void>): Promise<void> =>
  (ending ??= end().finally(() => {
    ending = undefined;
  }));

/** The cookies would sign the next person in as the last, without a password. */
export const forgetIdentitySession = (): Promise<void> => endBy(clearCookiesAsPromise);

/** Signs out at the identity service, and forgets the session whatever it answers. Never fails. */
export const signOut = (): Promise<void> =>
  endBy(async () => {
    try {
      await asyncTimeoutWrapper(() => createIdentityClient().onSignOut(), PATIENCE.endOfSession)();
    } catch (error) {
      logObject(error, 'sign-out at the identity service');
    }
    await clearCookiesAsPromise();
  });

/** A sign-in waits for the end of the last session, which would take the new cookies along. */
export const lastSessionEnded = async (): Promise<void> => ending;
