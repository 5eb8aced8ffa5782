import { type Answer } from '../ott';
import { operationsUnder, serviceOf } from './client';

type ParentalControls = { rating: string; hashedPin: string };

const operations = {
  getParentalControls: () =>
    operationsUnder()('GET /auth/users/me/parental-control', 'parental-control', {
      result: ({ body }: Answer) => body as ParentalControls,
    }),
};

export const ParentalControlService = serviceOf('ParentalControlService', 'auth', operations);
