import { Component, type ComponentType, type ReactNode } from 'react';
import { logObject } from '../foundation/logObject';
import type { AppScreens } from '../host/appContract';
import { promptRefresh } from '../startup/promptRefresh';
import { ViewHelper } from '../ui/ViewHelper';

/** These stand within the host's own pages, and leave an empty place there. */
const PARTS: readonly string[] = ['MenuScreen', 'ContentLeavingNotificationView', 'MvpdLinkContainer'] satisfies Name[];
/** Behind these there is nothing to go back to. */
const FIRST: readonly string[] = ['StartupAnimation', 'StartupStack'] satisfies Name[];
type Name = keyof AppScreens;

class Boundary extends Component<{ name: string; children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };
  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch(error: unknown): void {
    const { name } = this.props;
    logObject(error, name);
    if (FIRST.includes(name)) promptRefresh(async () => this.setState({ hasFailed: false }));
    else if (!PARTS.includes(name)) ViewHelper.finishView();
  }

  override render = () => (this.state.hasFailed ? null : this.props.children);
}

/** A screen that can't be drawn would otherwise end the app. */
export const endingItself =
  <Props extends object>(name: string, Screen: ComponentType<Props>): ComponentType<Props> =>
  (props) => (
    <Boundary name={name}>
      <Screen {...props} />
    </Boundary>
  );
