/*
 * Lists a chat's waiting voice notes, oldest first, and lets a failed one be sent again or
 * deleted. The notes live in the store behind `useNotes`; the lines read them and call `retryNote`
 * and `deleteNote`, and a line goes when its note leaves the store.
 */
import { StyleSheet } from 'react-native';
import type { WaitingNote } from '@/core/stores/writing';
import { keepFocus } from '@/platform/buttons';
import { voiceTime } from '@/rules';
import { useAfter } from '@/ui/clocks';
import { Button, IconButton, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Settled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { deleteNote, retryNote, useNotes } from './notes';

/** Over the field: the voice notes of this chat that are on their way, or couldn't be sent. */
export function WaitingNotes({ chatId }: { chatId: string }) {
  const notes = useNotes(chatId);
  return notes.map((note, at) => (
    <Line key={note.uri} chatId={chatId} note={note} below={notes.length - 1 - at} />
  ));
}

/** Most notes are sent sooner. */
const SHOW_AFTER_MS = 800;

/**
 * `below` counts the lines under this one: of three notes the first gets 2 and the last, next to
 * the field, 0.
 */
type LineProps = { chatId: string; note: WaitingNote; below: number };

function Line({ chatId, note, below }: LineProps) {
  const { c } = useTheme();
  const late = useAfter(SHOW_AFTER_MS);
  // A note under way stays unseen for its first 800 ms, so a quick one doesn't flash by; a failed
  // one shows at once. The hooks stand above this return because React needs the same ones at each
  // drawing.
  if (!late && !note.failed) return null;
  const length = voiceTime(note.voice.durationMs);
  return (
    <Settled at={below} style={styles.line}>
      <Icon name="mic" size={16} color={note.failed ? c.danger : c.muted} />
      <Text
        size={13}
        tone={note.failed ? 'danger' : 'muted'}
        accessibilityLiveRegion="polite"
        style={styles.text}
      >
        {note.failed ? `Voice message not sent (${length})` : `Sending your voice message (${length})…`}
      </Text>
      {note.failed && (
        <>
          <Button compact kind="ghost" label="Try again" onPress={() => retryNote(chatId, note.uri)} />
          <IconButton
            {...keepFocus}
            name="trash"
            label="Delete voice message"
            size={18}
            box={44}
            onPress={() => deleteNote(chatId, note)}
          />
        </>
      )}
    </Settled>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  text: { flexShrink: 1, marginRight: 'auto' },
});
