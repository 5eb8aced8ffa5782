import { useCallback, useEffect, useRef } from 'react';

/** Gives a function that runs the last work handed to it, once nothing more came for so long. What has left the screen runs none. */
export function useDebounce(milliseconds: number) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return useCallback(
    (work: () => void) => {
      clearTimeout(timer.current);
      timer.current = setTimeout(work, milliseconds);
    },
    [milliseconds],
  );
}
