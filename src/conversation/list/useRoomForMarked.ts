import { type RefObject, useEffect, useRef, useState } from 'react';
import type { View } from 'react-native';
import { placeOf } from '@/platform/placeOf';
import { useSheetTop } from '@/ui/BottomSheet';

const GAP = 8;

/**
 * How far the list moves up, so that the sheet of a message leaves this message in sight. `markedRow` lies over the
 * whole message, `frame` around the list.
 */
export function useRoomForMarked(marked: boolean, frame: RefObject<View | null>) {
  const markedRow = useRef<View>(null);
  const sheetTop = useSheetTop((s) => (marked ? s.top : null));
  const [up, setUp] = useState(0);
  useEffect(() => {
    if (sheetTop === null) return setUp(0);
    const [list, row] = [frame.current, markedRow.current];
    if (!list || !row) return;
    Promise.all([placeOf(list), placeOf(row)]).then(([{ y: listTop }, { y: top, h }]) =>
      // Of a message that is too long, the beginning stays.
      setUp((now) => now + Math.max(-now, Math.min(top + h + GAP - sheetTop, top - GAP - listTop))),
    );
  }, [sheetTop, frame]);
  return { up, markedRow };
}
