/*
 * Lets somebody write an optional note and ask to join one listed constellation. The note and the
 * last refusal live here, so they are gone once the sheet is. `send` passes the note to
 * `askToJoin` and then either reports through `onSent` or shows the message above the button. It
 * never closes the sheet itself: that is up to whoever handles `onSent`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { plural } from '@/rules';
import { JOIN_REQUEST_NOTE_MAX } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { Glyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { NightField } from '@/ui/night/NightField';
import { NightModal } from '@/ui/night/NightModal';
import { N } from '@/ui/night/palette';
import { useBusy } from '@/ui/useBusy';
import { askToJoin } from './join';
import { kindName } from './kinds';
import { SheetContent } from './SheetContent';
import { SheetError } from './SheetError';

type Props = {
  entry: DirectoryEntry;
  onClose: () => void;
  /** The server has it. `joined` when I was let in at once. */
  onSent: (joined: boolean) => void;
};

/** Asks the moderators of a constellation to be let in. */
export function AskToJoinSheet({ entry, onClose, onSent }: Props) {
  const [note, setNote] = useState('');
  // Null while there is nothing to tell, as before the first try.
  const [error, setError] = useState<string | null>(null);
  const { busy, run } = useBusy();

  async function send() {
    // An old refusal goes first, so that it doesn't stand above the button while a new try is
    // running.
    setError(null);
    const result = await run(() => askToJoin(entry, note));
    // `run` may end without a result. Then there is nothing to report, and the sheet stays open
    // with its note.
    if (!result) return;
    if (result.ok) onSent(Boolean(result.data.constellation?.nebulas));
    else setError(result.message);
  }

  // Any text in the note makes the sheet `unsaved`, even a lone space, as it isn't trimmed here.
  // In the line under the name, an empty kind is filtered out, so that no dot trails the member
  // count.
  return (
    <NightModal
      unsaved={note !== ''}
      top={226}
      accessibilityLabel={`Ask to join ${entry.name}`}
      onClose={onClose}
    >
      <SheetContent>
        <View style={styles.head}>
          <ConstellationIcon c={entry} size={60} />
          <View style={styles.names}>
            <Text display size={22} weight="bold" numberOfLines={2} accessibilityRole="header">
              {entry.name}
            </Text>
            <Text size={14} tone="muted">
              {[plural(entry.memberCount, 'member'), kindName(entry.type)].filter(Boolean).join(' · ')}
            </Text>
          </View>
        </View>
        <View style={styles.notice}>
          <Glyph name="shield" size={18} color={N.amber} />
          <Text size={14} tone="ink2" style={styles.noticeText}>
            Moderators review requests here. You'll get in as soon as someone lets you in.
          </Text>
        </View>
        <NightField
          label="Note to the moderators (optional)"
          value={note}
          onChangeText={setNote}
          multiline
          amber
          count
          max={JOIN_REQUEST_NOTE_MAX}
        />
        <SheetError text={error} />
        <NightButton label="Send request" height={52} busy={busy} onPress={send} />
      </SheetContent>
    </NightModal>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderRadius: 14,
    backgroundColor: N.card2,
  },
  noticeText: { flex: 1, lineHeight: 20 },
});
