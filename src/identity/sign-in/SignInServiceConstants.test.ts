import { registerServices } from '../../../test/services';
import type { Territory } from '../../host/contract';
import { UI_NOTIFIABLE_ERRORS } from './SignInServiceConstants';

test.each<Territory>(['GB', 'IE', 'DE', 'IT'])('whoever has to choose a new password is told so in %s', (territory) => {
  registerServices({ territory });
  const { errorTitle, errorMsg } = UI_NOTIFIABLE_ERRORS.PASSWORD_RESET;
  expect([errorTitle, errorMsg]).toEqual([expect.stringMatching(/^\*\w/), expect.stringMatching(/^\*\w/)]);
});
