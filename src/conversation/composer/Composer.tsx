import { useIsFocused } from 'expo-router';
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';
import type { SlashCommand } from '@/core/constellationRecords';
import type { Person } from '@/core/records';
import type { MentionGroups } from '@/core/roles';
import { chatMessages } from '@/core/stores/messages';
import { useStore } from '@/core/stores/store';
import {
  cancelPurpose,
  insertText,
  isTooLong,
  placeOfWriting,
  startEdit,
  useWriting,
  useWritingField,
  wordsToSend,
  writeText,
  writingIn,
} from '@/core/stores/writing';
import { isKeyPress, keepFocus } from '@/platform/buttons';
import { coveredField, growingField, oneLine, sendKey } from '@/platform/fields';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { beginAt } from '@/platform/reach';
import { hasTouchScreen } from '@/platform/touchScreen';
import { isTyping, useTypingElsewhere } from '@/platform/typing';
import { useWindowSize } from '@/platform/windowSize';
import { applyFormat, MESSAGE_MAX } from '@/rules';
import { IconButton, Input, Text } from '@/ui/controls';
import { useKeyCommand } from '@/ui/keyCommands';
import { isWideNow } from '@/ui/layout';
import { pickEmoji } from '@/ui/sheets';
import { useTheme } from '@/ui/theme';
import { tellRefusal } from '../tellRefusal';
import { canBeSent } from '../uploads/uploads';
import { BesideLine, FRAME, GAP, LINE } from './BesideLine';
import { FormatBar } from './FormatBar';
import { PurposeBanner } from './PurposeBanner';
import { SendButton } from './SendButton';
import { suggestCommands, suggestMentions, useSuggestions } from './Suggestions';
import { findEditable, isLeftOver, sendWriting } from './send';

type Props = {
  /** The chat or the thread. What is being written waits under this id in `useWriting`, also while nothing is drawn. */
  chatId: string;
  placeholder: string;
  /** Who can be mentioned by user name, if `mentionable`. */
  people?: readonly Person[];
  mentionable?: boolean;
  /** Roles, everyone and whoever is here can be mentioned too. */
  groups?: MentionGroups;
  commands?: readonly SlashCommand[];
  /**
   * Sends the text, which has no space around it, in place of `sendWriting`. The field keeps it until `endWriting`.
   * Edits are saved without it.
   */
  onSend?: (text: string) => void;
  onTyping?: () => void;
  /** Without it, nothing can be attached. */
  onAttach?: () => void;
  /** Covers the field while a voice note is recorded. */
  voice?: ReactNode;
  /** Stands where the send button is while there is nothing to send. */
  recordButton?: ReactNode;
  /** Above everything else in the bar. */
  topSlot?: ReactNode;
  onSendLater?: (text: string) => void;
};

const NOBODY: Person[] = [];

/** How high the field grows, and how high above the keyboard of a low phone, if something stands over the field, too. */
const HIGH = 130;
const LOW = 72;
const ROOM = 440;

/** The bar in which a message is written. */
export function Composer(props: Props) {
  const { chatId, placeholder, people = NOBODY, groups, commands = [], voice, recordButton } = props;
  const { c } = useTheme();
  const { fontScale } = useWindowDimensions();
  const hasLittleRoom = useWindowSize().height - useKeyboardHeight() < ROOM;
  const input = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  const field = useWritingField(chatId);
  const { text, selection, editing, reply, tray, lantern } =
    useWriting((s) => s[chatId]) ?? writingIn(chatId);
  const savesEdit = useStore(() => editing !== undefined && !isLeftOver(editing));
  const trimmed = wordsToSend(text);
  const tooLong = isTooLong(text);
  const hasFiles = tray?.some(canBeSent);
  const canSend = !tooLong && Boolean(trimmed || (!editing && hasFiles));
  const focus = () => input.current?.focus();
  const takesKeyboard = useKeyboardAtOnce(placeOfWriting(chatId));
  useFocusWhenChosen(chatId, editing ?? reply, focus);
  useFocusWhenChosen(chatId, lantern, focus);
  useFocusWhenAdded(chatId, tray?.length ?? 0, focus);
  useKeys(chatId, focused);
  useTypingElsewhere(placeOfWriting(chatId));

  const send = () => {
    if (!canSend) return;
    if (props.onSend && !editing) props.onSend(trimmed);
    else sendWriting(chatId);
  };
  const addEmoji = async () => {
    const emoji = await pickEmoji();
    if (!emoji) return;
    insertText(chatId, emoji);
    focus();
  };

  const suggestions = useSuggestions(
    (!editing && suggestCommands(text, commands)) ||
      (props.mentionable ? suggestMentions(text, selection.start, people, groups) : null),
    (chosen, place) => {
      insertText(chatId, chosen, place);
      focus();
    },
  );
  const onlyNow = hasFiles ? 'Photos and files' : lantern && 'A lantern';
  const hold = () => {
    if (onlyNow) tellRefusal(chatId, "Can't send this later", `${onlyNow} can only be sent now.`);
    else props.onSendLater?.(trimmed);
  };
  const showsSend = canSend || tooLong || editing || !recordButton;
  return (
    <View style={[styles.bar, { backgroundColor: c.barBg, borderColor: c.line }]}>
      {props.topSlot}
      {suggestions.list}
      <PurposeBanner chatId={chatId} />
      {tooLong && <TooLong by={trimmed.length - MESSAGE_MAX} />}
      {focused && !voice && selection.end > selection.start && (
        <FormatBar
          onFormat={(kind) => {
            const { text: formatted, ...chosen } = applyFormat(text, selection.start, selection.end, kind);
            writeText(chatId, formatted, chosen);
          }}
        />
      )}
      <View style={[styles.row, styles.edges]}>
        <View style={styles.writing}>
          <View aria-hidden={Boolean(voice)} style={[styles.row, voice ? coveredField : null]}>
            {props.onAttach && !editing ? (
              <BesideLine outside>
                <IconButton
                  name="plus"
                  label="Add photos or files"
                  size={24}
                  box={44}
                  onPress={props.onAttach}
                />
              </BesideLine>
            ) : (
              <View style={styles.gap} />
            )}
            <View
              style={[
                styles.field,
                { backgroundColor: c.field, borderColor: focused ? c.accent : c.fieldLine },
              ]}
            >
              <Input
                ref={input}
                nativeID={placeOfWriting(chatId)}
                multiline
                autoFocus={takesKeyboard}
                accessibilityLabel={placeholder}
                placeholder={placeholder}
                {...field}
                {...sendKey(send)}
                {...suggestions.field}
                onChangeText={(next) => {
                  field.onChangeText(next);
                  if (next !== '') props.onTyping?.();
                }}
                onFocus={() => setFocused(true)}
                onBlur={() => setFocused(false)}
                style={[
                  styles.input,
                  growingField,
                  { maxHeight: hasLittleRoom && (editing || reply || lantern || tray?.length) ? LOW : HIGH },
                  // A long placeholder doesn't make the empty field higher than the first letter will.
                  text === '' && oneLine(LINE * fontScale, GAP),
                ]}
              />
              <BesideLine>
                <IconButton
                  {...keepFocus}
                  name="emoji"
                  label="Emoji"
                  box={40}
                  color={c.muted}
                  onPress={addEmoji}
                />
              </BesideLine>
            </View>
          </View>
          {voice && <View style={styles.voice}>{voice}</View>}
        </View>
        <BesideLine outside>
          {voice || !showsSend ? (
            recordButton
          ) : (
            <SendButton
              editing={savesEdit}
              empty={!canSend && !tooLong}
              disabled={tooLong}
              onPress={(event) => {
                send();
                // The button goes, and the keyboard would go with it.
                if (isKeyPress(event)) focus();
              }}
              onHold={props.onSendLater && canSend && !editing ? hold : undefined}
              canWait={!onlyNow}
            />
          )}
        </BesideLine>
      </View>
    </View>
  );
}

/** A pasted text isn't cut: whoever pasted it shortens it, or sends it in parts. */
const TooLong = ({ by }: { by: number }) => (
  <Text size={13} tone="danger" accessibilityLiveRegion="polite" style={styles.tooLong}>
    {`Messages can be up to ${MESSAGE_MAX.toLocaleString('en')} characters. This is ${by.toLocaleString('en')} too long.`}
  </Text>
);

/** Without a touch screen there is a keyboard to write with. A screen that comes back lets it in only once it's drawn. */
function useKeyboardAtOnce(place: string): boolean {
  const [takesIt] = useState(() => isWideNow() && !hasTouchScreen && !isTyping());
  useLayoutEffect(() => (takesIt ? beginAt(place) : undefined), [takesIt, place]);
  return takesIt;
}

/** Whoever chose what the next message is, such as an answer or a lantern, wants to write it. */
function useFocusWhenChosen(chatId: string, choice: unknown, focus: () => void) {
  const last = useRef({ chatId, choice });
  useEffect(() => {
    const isChosen = choice && last.current.chatId === chatId && last.current.choice !== choice;
    last.current = { chatId, choice };
    // The sheet in which it was chosen keeps the keyboard until it is gone.
    if (isChosen) setTimeout(focus);
  });
}

/** At a computer Return sends what was just added, and doesn't open the menu again that led to it. */
function useFocusWhenAdded(chatId: string, files: number, focus: () => void) {
  const last = useRef({ chatId, files });
  useEffect(() => {
    const isMore = last.current.chatId === chatId && files > last.current.files;
    last.current = { chatId, files };
    if (isMore && !hasTouchScreen) setTimeout(focus);
  });
}

function useKeys(chatId: string, focused: boolean) {
  const isInFront = useIsFocused();
  const hasPurpose = useWriting((s) => Boolean(s[chatId]?.reply || s[chatId]?.editing));
  const isAtRest = useWriting((s) => focused && !s[chatId]?.text && !s[chatId]?.editing) && isInFront;
  const canEditLast = useStore((s) => isAtRest && findEditable(s.messages[chatId]?.list) !== undefined);
  const editLast = () => {
    const message = findEditable(chatMessages(chatId).list);
    if (message) startEdit(chatId, message);
  };
  useKeyCommand('editLast', editLast, canEditLast);
  useKeyCommand('escape', () => cancelPurpose(chatId), isInFront && hasPurpose);
}

const styles = StyleSheet.create({
  bar: { flexShrink: 1, borderTopWidth: StyleSheet.hairlineWidth, paddingVertical: 8, gap: 6 },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 2 },
  edges: { paddingHorizontal: 6 },
  writing: { flex: 1, minWidth: 0 },
  tooLong: { paddingHorizontal: 16 },
  voice: { position: 'absolute', left: 0, right: 0, bottom: 0, flexDirection: 'row' },
  gap: { width: 6 },
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'flex-end',
    borderWidth: FRAME,
    borderRadius: 22,
    paddingLeft: 16,
  },
  input: {
    minHeight: LINE + 2 * GAP,
    marginVertical: GAP,
    paddingVertical: GAP,
    paddingHorizontal: 0,
    lineHeight: LINE,
  },
});
