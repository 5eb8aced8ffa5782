import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ViewToken } from 'react-native';
import { useDebounce } from './useDebounce';

/** In milliseconds: when the device is turned, rows in sight have their new sizes first, then those above them. */
const TURN_MS = [100, 400];

/** The positions of the rows on the screen, told when scrolling has come to rest. */
export function useViewableIndices() {
  const [indices, setIndices] = useState<readonly (number | null)[]>([]);
  const later = useDebounce(300);
  const onViewableItemsChanged = useCallback(
    ({ viewableItems }: { viewableItems: ViewToken[] }) =>
      later(() => viewableItems.length > 0 && setIndices(viewableItems.map(({ index }) => index))),
    [later],
  );
  return [indices, onViewableItemsChanged] as const;
}

type List = { scrollToIndex(to: { index: number; animated: boolean }): void };

/** Rows are higher or lower on a turned device: the first in sight stays there. Gives the list's `ref`. */
export function useStayingRow<AnyList extends List>(width: number, firstRow: number, numberOfRows: number) {
  const list = useRef<AnyList>(null);
  const getFirstRow = useEffectEvent(() => firstRow);
  const stayAt = useEffectEvent((index: number) => {
    if (index > 0 && index < numberOfRows) list.current?.scrollToIndex({ index, animated: false });
  });
  useEffect(() => {
    const row = getFirstRow();
    const timers = TURN_MS.map((delay) => setTimeout(() => stayAt(row), delay));
    return () => timers.forEach(clearTimeout);
  }, [width]);
  return list;
}
