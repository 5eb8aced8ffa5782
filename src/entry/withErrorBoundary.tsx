import { Component, type ComponentType, type ReactNode } from 'react';
import { logObject } from '../foundation/logObject';
import type { AppScreens } from '../host/appContract';
import { promptRefresh } from '../startup/promptRefresh';
import { ViewHelper } from '../ui/ViewHelper';

/** Parts of the host's own pages: they leave an empty place there. All other screens close. */
const PARTS: readonly string[] = ['MenuScreen', 'ContentLeavingNotificationView', 'MvpdLinkContainer'] satisfies Name[];
/** Nothing stands behind these: they offer another try. */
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

/** A registered screen whose failure to draw ends only itself, and not the app. */
export const withErrorBoundary =
  <Props extends object>(name: string, Screen: ComponentType<Props>): ComponentType<Props> =>
  (props) => (
    <Boundary name={name}>
      <Screen {...props} />
    </Boundary>
  );
