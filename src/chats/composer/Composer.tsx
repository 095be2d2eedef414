import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, TextInput, useWindowDimensions, View } from 'react-native';
import type { Message, Person } from '@/core/records';
import { fieldColors } from '@/platform/fieldColors';
import { growingField } from '@/platform/growingField';
import { keepFocus } from '@/platform/keepFocus';
import { applyFormat, MESSAGE_MAX } from '@/rules';
import { IconButton, webNoOutline } from '@/ui/controls';
import { pickEmoji } from '@/ui/sheets';
import { font, useTheme } from '@/ui/theme';
import { FormatBar } from './FormatBar';
import { PurposeBanner, quoteLine } from './PurposeBanner';
import { SendButton } from './SendButton';
import { Commands, type MentionGroups, Mentions, type SlashCommand } from './Suggestions';
import { useDraft } from './useDraft';

export type { MentionGroups, SlashCommand } from './Suggestions';

export type ComposerKeyState = { focused: boolean; empty: boolean };

export type ComposerHandle = {
  focus: () => void;
  getText: () => string;
  /** Puts the caret at the text's end. */
  setText: (text: string) => void;
  clear: () => void;
  emptyAndFocused: () => boolean;
};

type Props = {
  placeholder: string;
  /** Who can be mentioned by user name, if `mentionable`. */
  people?: readonly Person[];
  mentionable?: boolean;
  /** Roles, everyone and whoever is here can be mentioned too. */
  groups?: MentionGroups;
  commands?: readonly SlashCommand[];
  reply?: Message | null;
  replyName?: string;
  editing?: Message | null;
  onCancel: () => void;
  /** The field empties itself afterwards. To give a refused text back, put it in later than that. */
  onSend: (text: string) => void;
  onTyping: () => void;
  /** Without it, nothing can be attached. */
  onAttach?: () => void;
  /** Takes the place of the field while a voice note is recorded. */
  voice?: ReactNode;
  /** Stands where the send button is while there is nothing to send. */
  recordButton?: ReactNode;
  /** Above everything else in the bar. */
  topSlot?: ReactNode;
  /** Attachments wait to be sent, with or without a text. */
  canSendEmpty?: boolean;
  onSendLater?: (text: string) => void;
  onKeyState?: (state: ComposerKeyState) => void;
  ref?: Ref<ComposerHandle>;
};

const NOBODY: Person[] = [];

/** The bar in which a message is written. What becomes of the text is its owner's to say. */
export function Composer({ ref, ...props }: Props) {
  const { placeholder, people = NOBODY, groups, commands = [], reply, editing, voice, recordButton } = props;
  const { c } = useTheme();
  const { fontScale } = useWindowDimensions();
  const input = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  const { text, selection, put, insert, field } = useDraft();
  const trimmed = text.trim();
  const keyState = useKeyState(focused, text === '', props.onKeyState);

  const clear = () => put('');
  const focus = () => input.current?.focus();
  useImperativeHandle(ref, () => ({
    focus,
    getText: () => text,
    setText: put,
    clear,
    emptyAndFocused: () => keyState.current.focused && keyState.current.empty,
  }));

  const send = () => {
    if (!trimmed && !props.canSendEmpty) return;
    props.onSend(trimmed);
    clear();
  };
  const cancel = () => {
    if (editing) clear();
    props.onCancel();
  };
  const addEmoji = async () => {
    const emoji = await pickEmoji();
    if (!emoji) return;
    insert(emoji);
    focus();
  };

  const maySendLater = Boolean(props.onSendLater && !editing && trimmed);
  const showsSend = Boolean(trimmed || editing || props.canSendEmpty || !recordButton);
  return (
    <View style={[styles.bar, { backgroundColor: c.barBg, borderColor: c.line }]}>
      {props.topSlot}
      {!editing && (
        <Commands
          text={text}
          commands={commands}
          onPick={(name) => {
            put(`/${name} `);
            focus();
          }}
        />
      )}
      {props.mentionable && (
        <Mentions
          text={text}
          caret={selection.start}
          people={people}
          groups={groups}
          onPick={(word, start) => {
            insert(`@${word} `, { start, end: selection.start });
            focus();
          }}
        />
      )}
      {editing ? (
        <PurposeBanner
          icon="pencil"
          title="Editing message"
          text={editing.body}
          cancelLabel="Cancel editing"
          onCancel={cancel}
        />
      ) : (
        reply && (
          <PurposeBanner
            icon="reply"
            title={`Replying to ${props.replyName}`}
            text={quoteLine(reply)}
            cancelLabel="Cancel reply"
            onCancel={cancel}
          />
        )
      )}
      {focused && !voice && selection.end > selection.start && (
        <FormatBar
          onFormat={(kind) => {
            const { text: formatted, ...chosen } = applyFormat(text, selection.start, selection.end, kind);
            put(formatted, chosen);
          }}
        />
      )}
      <View style={styles.row}>
        {voice ?? (
          <>
            {props.onAttach && !editing ? (
              <IconButton
                name="plus"
                label="Add photos or files"
                size={24}
                box={44}
                onPress={props.onAttach}
              />
            ) : (
              <View style={styles.gap} />
            )}
            <View
              style={[
                styles.field,
                { backgroundColor: c.field, borderColor: focused ? c.accent : c.fieldLine },
              ]}
            >
              <TextInput
                ref={input}
                multiline
                maxLength={MESSAGE_MAX}
                accessibilityLabel={placeholder}
                placeholder={placeholder}
                placeholderTextColor={c.faint}
                {...fieldColors(c.accent)}
                {...field}
                onChangeText={(next) => {
                  field.onChangeText(next);
                  if (next !== '') props.onTyping();
                }}
                onFocus={() => setFocused(true)}
                onBlur={() => setFocused(false)}
                style={[
                  styles.input,
                  { color: c.ink },
                  growingField,
                  webNoOutline,
                  // A long placeholder doesn't make the empty field higher than the first letter will.
                  text === '' && { maxHeight: LINE * fontScale + 2 * GAP, overflow: 'hidden' },
                ]}
              />
              <IconButton
                {...keepFocus}
                name="emoji"
                label="Emoji"
                box={40}
                color={c.muted}
                onPress={addEmoji}
              />
            </View>
          </>
        )}
        {voice || !showsSend ? (
          recordButton
        ) : (
          <SendButton
            editing={Boolean(editing)}
            onPress={send}
            onHold={maySendLater ? () => props.onSendLater?.(trimmed) : undefined}
          />
        )}
      </View>
    </View>
  );
}

/** Tells the owner whenever the field gains or loses focus, or its first or last character. */
function useKeyState(focused: boolean, empty: boolean, tell?: (state: ComposerKeyState) => void) {
  const last = useRef<ComposerKeyState>({ focused: false, empty: true });
  useEffect(() => {
    if (last.current.focused === focused && last.current.empty === empty) return;
    last.current = { focused, empty };
    tell?.(last.current);
  }, [focused, empty, tell]);
  return last;
}

const LINE = 22;
/** Over and under the text, and as much again around the part of a long one that can be seen. */
const GAP = 5;

const styles = StyleSheet.create({
  bar: { flexShrink: 1, borderTopWidth: StyleSheet.hairlineWidth, paddingVertical: 8, gap: 6 },
  row: { flexDirection: 'row', alignItems: 'flex-end', paddingHorizontal: 6, gap: 2 },
  gap: { width: 6 },
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'flex-end',
    borderWidth: 1.5,
    borderRadius: 22,
    paddingLeft: 16,
  },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: LINE + 2 * GAP,
    maxHeight: 130,
    marginVertical: GAP,
    paddingVertical: GAP,
    paddingHorizontal: 0,
    fontFamily: font.body,
    fontSize: 16,
    lineHeight: LINE,
  },
});
