import { useIsFocused } from 'expo-router';
import { type ReactNode, use, useLayoutEffect, useState } from 'react';
import { ShownContext, storeOfScreen } from '@/core/stores/store';
import { CoveredContext } from './useWhileSeen';

/** What a navigator's `screenLayout` is told. */
export type Place = {
  route: { key: string; name: string };
  navigation: { getState: () => { index: number; routes: { key: string; name: string }[] } };
};

type Props = Place & {
  /** Whether what lies beneath a screen of that name stays in sight. */
  isSheet?: (name: string) => boolean;
  /** Nobody has to wait for what lies beneath the screen that a link opened: it's drawn on the way back. */
  drawnWhenSeen?: boolean;
  children: ReactNode;
};

/**
 * Around each screen of a navigator. Beneath another one it isn't drawn for what changes in the store, and what `useSeen`
 * and `useWhileSeen` give in there stays as it is.
 */
export function Covered({ isSheet = () => false, drawnWhenSeen = false, children, ...place }: Props) {
  const isFocused = useIsFocused();
  const isCovered = [use(CoveredContext), isUnder(place, isFocused, isSheet)].includes(true);
  const [wasSeen, setWasSeen] = useState(!isCovered);
  if (!isCovered && !wasSeen) setWasSeen(true);
  const [{ store, follow }] = useState(storeOfScreen);
  useLayoutEffect(() => (isCovered ? undefined : follow()), [isCovered, follow]);
  return (
    <CoveredContext value={isCovered}>
      <ShownContext value={store}>{drawnWhenSeen && !wasSeen ? null : children}</ShownContext>
    </CoveredContext>
  );
}

function isUnder({ route, navigation }: Place, isFocused: boolean, isSheet: (name: string) => boolean) {
  const { index, routes } = navigation.getState();
  const front = routes[index];
  return !isFocused && front?.key !== route.key && !isSheet(front?.name ?? '');
}
