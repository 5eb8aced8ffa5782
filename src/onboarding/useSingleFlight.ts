import { useCallback, useRef, useState } from 'react';

/**
 * One press, one attempt: `run` starts the work unless some is under way. Then it resolves at once, with nothing. The
 * flag is for drawing; it comes too late for a second press in the same moment.
 */
export function useSingleFlight() {
  const isTaken = useRef(false);
  const [isUnderWay, setIsUnderWay] = useState(false);
  const run = useCallback(async <Result>(work: () => Promise<Result>): Promise<Result | undefined> => {
    if (isTaken.current) return undefined;
    isTaken.current = true;
    setIsUnderWay(true);
    try {
      return await work();
    } finally {
      isTaken.current = false;
      setIsUnderWay(false);
    }
  }, []);
  return [isUnderWay, run] as const;
}
