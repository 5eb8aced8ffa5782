import { useEffect } from 'react';
import { announce } from './announce';
import { ZelText } from './ZelText';

type Props = Omit<React.ComponentProps<typeof ZelText>, 'children'> & { children: string };

/** For what comes by itself, such as a failure: a screen reader says it at once. */
export function AnnouncedText({ children, ...props }: Props) {
  useEffect(() => announce(children), [children]);
  return <ZelText {...props}>{children}</ZelText>;
}
