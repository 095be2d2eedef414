import type { LegendListRef } from '@legendapp/list/react-native';
import { useShifts } from '@/messages/shifts';
import { useWritingInCard } from '@/messages/writingInCard';

/** For a list that is there. What comes, grows or goes moves its messages only while their end is in sight. */
export function noteShifts(list: LegendListRef | null) {
  const note = () => {
    const isAtEnd = list?.getState().isWithinMaintainScrollAtEndThreshold;
    if (isAtEnd && !useWritingInCard.getState().is) useShifts.setState((count) => count + 1);
  };
  list?.getState().listen('footerSize', note);
  list?.getState().listen('totalSize', note);
}
