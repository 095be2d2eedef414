import { create } from 'zustand';
import { isSame } from '@/core/keepSame';
import type { StoredTile } from '@/core/records';
import { onSignOut } from '@/core/session';

type BoardDraft = {
  board: StoredTile[];
  /** As the server holds it; null until that is known. */
  saved: StoredTile[] | null;
};

const nothing: BoardDraft = { board: [], saved: null };

/** The board that is being edited, for the profile editor, which saves it, and for the screens that fill it. */
export const useBoardDraft = create<BoardDraft>()(() => nothing);

export const forgetDraftBoard = () => useBoardDraft.setState(nothing);

// Else one account's board would be saved into the next one's profile.
onSignOut(forgetDraftBoard);

export const setDraftBoard = (board: StoredTile[]) => useBoardDraft.setState({ board });

const isBoardChanged = ({ board, saved }: BoardDraft) => saved !== null && !isSame(saved, board);

/** Takes what the server holds, and leaves a board that was changed before that came. */
export const loadDraftBoard = (saved: StoredTile[]) =>
  useBoardDraft.setState((draft) => ({ saved, board: isBoardChanged(draft) ? draft.board : saved }));

/** Without an index, or with one past the end, the tile is a new one. */
export function putTile(tile: StoredTile, index?: number): void {
  const { board } = useBoardDraft.getState();
  const isNew = index === undefined || index >= board.length;
  setDraftBoard(isNew ? [...board, tile] : board.map((held, at) => (at === index ? tile : held)));
}

export const TILE_NAMES: Record<StoredTile['kind'], string> = {
  games: 'Favorite games',
  constellation: 'A constellation I love',
  note: 'Note',
  into: 'I’m into',
  playing: 'Currently playing',
};
