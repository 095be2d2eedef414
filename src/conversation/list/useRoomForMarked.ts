import { type RefObject, useEffect, useRef, useState } from 'react';
import type { View } from 'react-native';
import { placeOf } from '@/platform/placeOf';
import { useSheetTop } from '@/ui/BottomSheet';

const GAP = 8;

type Ref = RefObject<View | null>;

async function roomUnder(sheetTop: number, frame: Ref, moved: Ref, markedRow: Ref) {
  if (!frame.current || !moved.current || !markedRow.current) return 0;
  const [list, content, row] = await Promise.all([
    placeOf(frame.current),
    placeOf(moved.current),
    placeOf(markedRow.current),
  ]);
  // The sheet has closed meanwhile.
  if (!markedRow.current) return 0;
  // Both may still be on their way up.
  const top = row.y - content.y;
  // Of a message that is too long, the beginning stays.
  return Math.max(0, Math.min(list.y + top + row.h + GAP - sheetTop, top - GAP));
}

/**
 * How far the list moves up, so that the sheet of a message leaves this message in sight. `frame` stands around the
 * list, `moved` is what moves in there, and `markedRow` lies over the whole message. `look` is for when rows have moved
 * by themselves: a keyboard that closes under the sheet takes them down with it.
 */
export function useRoomForMarked(marked: boolean, frame: Ref) {
  const moved = useRef<View>(null);
  const markedRow = useRef<View>(null);
  const sheetTop = useSheetTop((s) => (marked ? s.top : null));
  const [up, setUp] = useState(0);
  useEffect(() => {
    if (sheetTop === null) setUp(0);
    else roomUnder(sheetTop, frame, moved, markedRow).then(setUp);
  }, [sheetTop, frame]);
  const look = () => {
    if (sheetTop !== null) roomUnder(sheetTop, frame, moved, markedRow).then(setUp);
  };
  return { up, moved, markedRow, look };
}
