import type { LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useEffect } from 'react';

/** Begins a list at its top again whenever it shows something else, which `shown` names. */
export function useFromTop(list: RefObject<LegendListRef | null>, shown: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each
  useEffect(() => void list.current?.scrollToOffset({ offset: 0, animated: false }), [shown]);
}
