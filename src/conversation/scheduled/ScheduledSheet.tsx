/*
 * Lists the messages that wait in one chat and lets each be sent now, moved, reworded or deleted.
 * The rows come from `useScheduled`, and calls to the server go through the `work` passed in,
 * which marks a message as busy until its call ends. A new time isn't asked for here but left to
 * `onRetime`. The text of an open edit is no component state: it is held with the message in the
 * writing store, so it outlasts a closed sheet and decides whether a row shows its buttons or the
 * editor.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import type { ScheduledMessage } from '@/core/records';
import type { Scheduled } from '@/core/stores/writing';
import { growingField } from '@/platform/fields';
import { MESSAGE_MAX } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Button, Text, TextBox } from '@/ui/controls';
import { EmptyList } from '@/ui/EmptyList';
import { EmptyScene } from '@/ui/EmptyScene';
import { Icon } from '@/ui/Icon';
import { confirm } from '@/ui/overlays';
import { Settled } from '@/ui/Settled';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';
import { changeScheduled, deleteScheduled, editScheduled, sendNow, useScheduled } from './scheduled';
import type { ScheduledWork } from './useScheduledWork';
import { whenLabel } from './whenLabel';

type Props = {
  chatId: string;
  work: ScheduledWork;
  onRetime: (item: ScheduledMessage) => void;
};

/** What stands in the sheet of messages that wait to be sent. */
export function ScheduledSheet({ chatId, work, onRetime }: Props) {
  const bottom = useSheetFoot();
  // `items` is also empty while the first answer is awaited. The rest, `isLoaded`, `problem` and
  // `reload`, goes to `EmptyList`, so that this can be told from a list with nothing in it.
  const { items, ...asked } = useScheduled(chatId);
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.scroll}
      contentContainerStyle={[styles.content, { paddingBottom: bottom + 16 }]}
    >
      <View>
        <Text display size={22} accessibilityRole="header">
          Scheduled messages
        </Text>
        <Text tone="muted" size={14}>
          Only you can see these until they're sent.
        </Text>
      </View>
      {items.map((item, at) => (
        <Item key={item.id} at={at} chatId={chatId} item={item} work={work} onRetime={onRetime} />
      ))}
      {items.length === 0 && (
        <EmptyList {...asked}>
          <EmptyScene
            small
            kind="scheduled"
            title="Nothing waiting to be sent"
            text="Hold the Send button to pick a time, and the message waits here until then."
          />
        </EmptyList>
      )}
    </ScrollView>
  );
}

/**
 * `failed` is the reason as text and takes the place of the time when it's set. `edited` is
 * compared with undefined and not tested for truth: a field that was emptied holds '' and must
 * keep its editor open.
 */
function Item({ chatId, item, at, work, onRetime }: Props & { item: Scheduled; at: number }) {
  const { c } = useTheme();
  const { id, body, sendAt, failed, edited } = item;
  const { run } = work;
  // With a text it opens the edit or updates it, without one it closes the editor. Either way only
  // the store changes, and nothing goes to the server.
  const edit = (text?: string) => editScheduled(chatId, id, text);
  const now = useNow(60_000);
  // Counts for this message alone: the other rows can still be used while its call is on its way.
  const busy = work.busy.includes(id);
  // The question comes before `run`, so the row isn't busy while the dialog is open, and a refusal
  // leaves everything as it was.
  const remove = async () => {
    const agreed = await confirm({
      title: 'Delete this scheduled message?',
      confirmLabel: 'Delete',
      danger: true,
    });
    if (agreed) await run(id, () => deleteScheduled(chatId, id));
  };
  return (
    <Settled at={at} style={[styles.item, { borderColor: c.line }]}>
      <View style={styles.line}>
        <Icon name="clock" size={14} color={failed ? c.danger : c.accentText} />
        <Text size={13} weight="bold" tone={failed ? 'danger' : 'accent'} style={styles.when}>
          {failed ? `Not sent: ${failed}` : whenLabel(sendAt, now)}
        </Text>
      </View>
      {edited !== undefined ? (
        <Editor
          text={edited}
          busy={busy}
          onChange={edit}
          onCancel={() => edit()}
          onSave={(text) =>
            run(id, async () => {
              // True also when the message had already gone out, as its new words have then been
              // handed back to the chat. After another refusal the editor stays open with what was
              // typed.
              if (await changeScheduled(chatId, id, { body: text })) edit();
            })
          }
        />
      ) : (
        <>
          <Text size={15}>{body}</Text>
          <View style={styles.buttons}>
            <Button
              compact
              label="Send now"
              icon="send"
              busy={busy}
              onPress={() => run(id, () => sendNow(chatId, id))}
            />
            <Button
              compact
              kind="secondary"
              label="Change time"
              disabled={busy}
              onPress={() => onRetime(item)}
            />
            <Button compact kind="secondary" label="Edit" disabled={busy} onPress={() => edit(body)} />
            <Button compact kind="ghost" label="Delete" disabled={busy} onPress={remove} />
          </View>
        </>
      )}
    </Settled>
  );
}

type EditorProps = {
  text: string;
  busy: boolean;
  onChange: (text: string) => void;
  onSave: (text: string) => void;
  onCancel: () => void;
};

/**
 * Keeps no text of its own: what is typed goes out through `onChange` and comes back as `text`.
 */
function Editor({ text, busy, onChange, onSave, onCancel }: EditorProps) {
  // Only what is saved gets trimmed, so spaces at the ends stay in the field during typing. A text
  // of nothing but spaces becomes '' and disables Save.
  const trimmed = text.trim();
  return (
    <>
      <TextBox
        autoFocus
        multiline
        accessibilityLabel="Message"
        value={text}
        onChangeText={onChange}
        editable={!busy}
        maxLength={MESSAGE_MAX}
        style={[styles.field, growingField]}
      />
      <View style={styles.buttons}>
        <Button compact label="Save" busy={busy} disabled={!trimmed} onPress={() => onSave(trimmed)} />
        <Button compact kind="ghost" label="Cancel" disabled={busy} onPress={onCancel} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  scroll: { maxHeight: 600, flexShrink: 1 },
  content: { gap: 12, paddingHorizontal: 24 },
  item: { gap: 8, paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  when: { flexShrink: 1 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  field: { maxHeight: 160, paddingVertical: 12 },
});
