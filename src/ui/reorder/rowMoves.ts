import { createContext, use } from 'react';

export type Move = (by: 1 | -1) => void;

export const RowMove = createContext<Move | null>(null);

/**
 * For a row that may stand in a `ReorderList`: moves it by one place, for whoever doesn't drag. Null where nothing can
 * be moved. A held row is the list's, so the row itself leaves a long press alone.
 */
export const useRowMove = () => use(RowMove);

/** For a row's `accessibilityActions`. */
export const MOVES = [
  { name: 'up', label: 'Move up' },
  { name: 'down', label: 'Move down' },
];

export const moveNamed = (name: string): 1 | -1 => (name === 'up' ? -1 : 1);
