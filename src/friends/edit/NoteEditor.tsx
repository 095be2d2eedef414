/*
 * Edits the text of a note tile. What is typed stays as it is in the field, and only Done uses the
 * trimmed text.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { BOARD_NOTE_MAX } from '@/rules/profiles';
import { Field } from '@/ui/controls';
import type { EditorProps } from './EditBoard';
import { EditorFrame } from './EditorFrame';

export function NoteEditor({ tile, onDone }: EditorProps<'note'>) {
  const [typed, setTyped] = useState(tile?.text ?? '');
  // Spaces count towards the limit and as a change, but aren't kept: "hi" with two spaces before
  // and one after shows as 5 characters and is handed on as 2. Spaces alone leave Done off.
  const text = typed.trim();
  return (
    <EditorFrame
      title="Note"
      ok={text !== ''}
      unsaved={typed !== (tile?.text ?? '')}
      onDone={() => onDone({ kind: 'note', text })}
    >
      <Field
        label={`A few words · ${typed.length}/${BOARD_NOTE_MAX}`}
        accessibilityLabel="Note"
        value={typed}
        onChangeText={setTyped}
        maxLength={BOARD_NOTE_MAX}
        autoFocus
        multiline
        placeholder="Looking for a duo for ranked on weekends…"
        style={styles.note}
      />
    </EditorFrame>
  );
}

const styles = StyleSheet.create({
  note: { minHeight: 110, paddingVertical: 12, textAlignVertical: 'top' },
});
