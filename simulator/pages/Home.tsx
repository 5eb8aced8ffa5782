import { Page } from './Page';
import { useSelection } from './selection';

/** The section that is chosen in the drawer. */
export function Home() {
  const { title, alias, submenu } = useSelection();
  return <Page title={[title ?? alias, submenu?.title].filter(Boolean).join(' · ')} />;
}
