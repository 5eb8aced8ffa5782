/*
 * Carries cookies in two headers of the simulator's own: one is searched for a name, the other
 * lists those that an answer sets.
 */
import { Answer, type BackendRequest } from './router';

export const cookieOf = ({ headers }: BackendRequest, name: string) =>
  new RegExp(`(?:^|; )${name}=([^;]+)`).exec(headers['x-simulator-cookies'] ?? '')?.[1];

export const settingCookies = (body: unknown, cookies: Record<string, string>, status = 200) =>
  new Answer(status, body, {
    'x-simulator-set-cookies': Object.entries(cookies)
      .map(([name, value]) => `${name}=${value}`)
      .join('; '),
  });
