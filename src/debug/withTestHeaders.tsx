import type { ComponentType } from 'react';
import { AppConfig } from '../foundation/AppConfig';
import { ChangeHeadersForTestButton } from './ChangeHeadersForTestButton';

/** A registered screen, in builds for the mock environment with the testers' hidden button over it. */
export const withTestHeaders =
  <Props extends object>(Screen: ComponentType<Props>): ComponentType<Props> =>
  (props) => (
    <>
      <Screen {...props} />
      {AppConfig.isMockEnv && <ChangeHeadersForTestButton />}
    </>
  );
