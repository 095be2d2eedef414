import { Redirect } from 'expo-router';
import { type ComponentType, useState } from 'react';
import type { StoredTile } from '@/core/records';
import { backOr } from '@/ui/backOr';
import { putTile, useBoardDraft } from './boardDraft';
import { ConstellationEditor } from './ConstellationEditor';
import { GamesEditor } from './GamesEditor';
import { IntoEditor } from './IntoEditor';
import { KindPicker } from './KindPicker';
import { NoteEditor } from './NoteEditor';

type Kind = Exclude<StoredTile['kind'], 'playing'>;

export type EditorProps<K extends Kind> = {
  /** The tile that is being changed, if it isn't a new one. */
  tile?: Extract<StoredTile, { kind: K }>;
  onDone: (tile: StoredTile) => void;
};

const editors: { [K in Kind]: ComponentType<EditorProps<K>> } = {
  games: GamesEditor,
  constellation: ConstellationEditor,
  note: NoteEditor,
  into: IntoEditor,
};

const isKind = (kind?: string): kind is Kind => kind !== undefined && Object.hasOwn(editors, kind);

/** Adds a tile to the board that is being edited, or changes one. Saving is up to the profile editor. */
export function EditBoard(asked: { kind?: string; index?: string }) {
  const { board, saved } = useBoardDraft();
  const [kind, setKind] = useState(isKind(asked.kind) ? asked.kind : null);
  const index = /^\d$/.test(asked.index ?? '') ? Number(asked.index) : undefined;
  // Opened by its address: there is no board yet that a tile could stand on.
  if (!saved) return <Redirect href="/edit-profile" />;

  const done = (tile: StoredTile) => {
    putTile(tile, index);
    backOr('/edit-profile');
  };
  if (!kind) {
    return (
      <KindPicker
        hasPlaying={board.some((tile) => tile.kind === 'playing')}
        onPick={(picked) => (picked === 'playing' ? done({ kind: picked }) : setKind(picked))}
      />
    );
  }
  const held = index === undefined ? undefined : board[index];
  const Editor = editors[kind] as ComponentType<{ tile?: StoredTile; onDone: typeof done }>;
  return <Editor tile={held?.kind === kind ? held : undefined} onDone={done} />;
}
