/*
 * Lets the user write a poll and posts it to the chat. The draft lives in the writing store under
 * the chat's id, so it outlasts the sheet; only the busy state and the focus belong to the open
 * sheet. Fields change the draft through write, post sends a trimmed form of it, and finish clears
 * it and closes, both after posting and on Cancel.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, type TextInput, View } from 'react-native';
import { api } from '@/core/api';
import { changeWriting, type PollDraft, useWriting } from '@/core/stores/writing';
import { POLL_CHOICES_MAX, POLL_TEXT_MAX } from '@/rules/polls';
import { Button, Checkbox, IconButton, Text, TextBox } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { Settled } from '@/ui/Settled';
import { useSheetFoot } from '@/ui/sheetFoot';
import { postOnce, showSent } from '../sendWithoutEcho';

/**
 * Starts with two choices, the fewest a poll can have. It is shared between chats and stays
 * untouched, because write copies it.
 */
const blank: PollDraft = { question: '', choices: ['', ''], multi: false };

type Props = { chatId: string; onDone: () => void };

/** What stands in the sheet that makes a poll. Closed in passing, it keeps what was written. */
export function NewPoll({ chatId, onDone }: Props) {
  const bottom = useSheetFoot();
  const draft = useWriting((s) => s[chatId]?.poll) ?? blank;
  const { question, choices, multi } = draft;
  const [busy, setBusy] = useState(false);
  // False at first, so that the question gets the focus on opening; restored choices don't take
  // it.
  const [hasAdded, setHasAdded] = useState(false);
  const choiceFields = useRef<(TextInput | null)[]>([]);
  const addChoice = () => {
    setHasAdded(true);
    write({ choices: [...choices, ''] });
  };
  // Merges into the draft as the store has it at that moment, not as last rendered, so two changes
  // in a row don't undo each other.
  const write = (part: Partial<PollDraft>) =>
    changeWriting(chatId, (now) => ({ ...now, poll: { ...(now.poll ?? blank), ...part } }));
  // The draft is the one from the render in which the button was pressed. An edit made since then
  // has put a new object in the store, which is left alone.
  const finish = () => {
    // Closed while this one was on its way, the sheet may hold the next.
    changeWriting(chatId, (now) => (now.poll === draft ? { ...now, poll: undefined } : now));
    onDone();
  };
  const written = choices.map((text) => text.trim()).filter(Boolean);
  // Counts different choices after trimming: ' Yes ', 'Yes' and an empty field make one, which
  // isn't enough, while 'Yes' and 'No' make two.
  const isReady = question.trim() !== '' && new Set(written).size >= 2;

  const post = async () => {
    // The keyboard or a second tap can't start another post while one is under way.
    if (!isReady || busy) return;
    setBusy(true);
    // Kept trimmed for both the sending and the comparison below, which looks for a poll with
    // exactly the question that was sent.
    const asked = question.trim();
    const result = await postOnce(
      chatId,
      ['poll', asked, written, multi],
      ({ poll }) => poll?.question === asked,
      () => api.createPoll(chatId, asked, written, multi),
    );
    setBusy(false);
    // Returns before finish, so after a failure the sheet stays open with the draft as it was,
    // ready for another try.
    if (!result.ok) return inform("Couldn't post the poll", result.message);
    showSent(result.data);
    finish();
  };

  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.scroll}
      contentContainerStyle={[styles.form, { paddingBottom: bottom + 20 }]}
    >
      <Text display size={22} accessibilityRole="header">
        New poll
      </Text>
      <TextBox
        autoFocus
        value={question}
        onChangeText={(next) => write({ question: next })}
        placeholder="Ask a question"
        accessibilityLabel="Question"
        maxLength={POLL_TEXT_MAX}
        returnKeyType="next"
        blurOnSubmit={false}
        onSubmitEditing={() => choiceFields.current[0]?.focus()}
      />
      {choices.map((text, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a choice is known by its number
        <View key={at} style={styles.choice}>
          <TextBox
            ref={(field) => {
              // React passes null when a field goes away, so the slot of a removed choice is
              // emptied and moving the focus there does nothing.
              choiceFields.current[at] = field;
            }}
            // Whoever adds a choice writes it next.
            autoFocus={hasAdded}
            value={text}
            onChangeText={(next) =>
              write({ choices: choices.map((held, other) => (other === at ? next : held)) })
            }
            placeholder={`Choice ${at + 1}`}
            maxLength={POLL_TEXT_MAX}
            returnKeyType={at < choices.length - 1 ? 'next' : 'done'}
            blurOnSubmit={at === choices.length - 1}
            onSubmitEditing={() => choiceFields.current[at + 1]?.focus()}
            boxStyle={styles.box}
          />
          {choices.length > 2 && (
            // The next choice gets this button.
            <Settled at={choices.length}>
              <IconButton
                name="close"
                label={`Remove choice ${at + 1}`}
                size={18}
                box={44}
                onPress={() => write({ choices: choices.filter((_, other) => other !== at) })}
              />
            </Settled>
          )}
        </View>
      ))}
      {choices.length < POLL_CHOICES_MAX && (
        <Button compact kind="ghost" label="+ Add a choice" onPress={addChoice} style={styles.add} />
      )}
      <Checkbox value={multi} onChange={(on) => write({ multi: on })}>
        <Text size={15}>Let people pick more than one</Text>
      </Checkbox>
      <View style={styles.buttons}>
        <Button compact kind="ghost" label="Cancel" onPress={finish} />
        <Button compact label="Post poll" busy={busy} disabled={!isReady} onPress={post} />
      </View>
    </ScrollView>
  );
}

/**
 * The height is capped at 620 and may shrink, so a poll with many choices scrolls inside the
 * sheet.
 */
const styles = StyleSheet.create({
  scroll: { maxHeight: 620, flexShrink: 1 },
  form: { paddingHorizontal: 24, gap: 10 },
  choice: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  box: { flex: 1, minWidth: 0 },
  add: { alignSelf: 'flex-start', paddingHorizontal: 4 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 10, marginTop: 4 },
});
