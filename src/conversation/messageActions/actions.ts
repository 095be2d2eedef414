/*
 * Decides which actions a message gets and carries them out. A row of the menu appears when the
 * screen supplies an action for its key and the row's own condition accepts the message and the
 * circumstances. Screens put their set together from commonActions, writingActions and pinActions,
 * plus what they add themselves. Actions that change something on the service wait for its answer,
 * then update the stored message or tell the user of the refusal.
 */
import { api } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import { onLive } from '@/core/live/bus';
import type { Message } from '@/core/records';
import { setDeleted } from '@/core/stores/changeMessage';
import { discard, retry, useOutbox } from '@/core/stores/outbox';
import { updateMessage } from '@/core/stores/receive';
import { useStore } from '@/core/stores/store';
import { startEdit, startReply } from '@/core/stores/writing';
import { hasWords, staysInChat } from '@/messages/cardKinds';
import { openForward } from '@/navigation';
import { copyText } from '@/platform/copyText';
import { attachmentSummary, shortBody } from '@/rules';
import type { IconName } from '@/ui/icons';
import { askUntil, chooseFrom, confirm, inform } from '@/ui/overlays';
import { openReport, pickEmoji } from '@/ui/sheets';
import { setPinned } from '../pins/usePins';
import { tellRefusal } from '../tellRefusal';
import { react } from './react';

/**
 * All of these have a row in the menu except 'more', which the button beside the quick reactions
 * runs.
 */
type MessageActionKey =
  | 'reply'
  | 'copy'
  | 'forward'
  | 'openTrail'
  | 'startTrail'
  | 'edit'
  | 'unpreview'
  | 'delete'
  | 'pin'
  | 'unpin'
  | 'unread'
  | 'report'
  | 'more';

/** What each action does. Those that a screen has no answer for aren't offered. */
export type MessageActions = Partial<Record<MessageActionKey, (message: Message) => void>>;

type Circumstances = {
  mine: boolean;
  canMessage: boolean;
  /** Undefined where I may not pin. */
  pinned?: boolean;
};

type Row = {
  key: MessageActionKey;
  label: string;
  icon: IconName;
  danger?: boolean;
  /**
   * Judges the message and my rights only; whether the screen has an action for the key is checked
   * apart from it, in offeredActions.
   */
  isOffered: (message: Message, circumstances: Circumstances) => boolean;
};

const isPinnable = ({ deleted, event }: Message) => !deleted && !event;
/**
 * Stricter than pinning: a lantern can be pinned but has no trail.
 */
const canHaveTrail = ({ deleted, event, lantern }: Message) => !deleted && !event && !lantern;

/** Each screen says what its own do, a nebula in `messageMenu`, a thread in `threadMenu`: the others aren't offered there. */
const ROWS: readonly Row[] = [
  { key: 'reply', label: 'Reply', icon: 'reply', isOffered: (_, { canMessage }) => canMessage },
  { key: 'copy', label: 'Copy text', icon: 'copy', isOffered: hasWords },
  {
    key: 'forward',
    label: 'Forward',
    icon: 'send',
    // Lanterns and messages with buttons stay where they are, as do the kinds that staysInChat
    // names. An empty list of buttons doesn't stand in the way.
    isOffered: (message) => {
      const { deleted, event, lantern, buttons } = message;
      return !deleted && !event && !lantern && !buttons?.length && !staysInChat(message);
    },
  },
  {
    key: 'openTrail',
    label: 'Open trail',
    icon: 'reply',
    // Reading an existing trail doesn't take the right to write. Starting one does, and since the
    // two rows test thread in opposite ways, a message never gets both.
    isOffered: (message) => canHaveTrail(message) && Boolean(message.thread),
  },
  {
    key: 'startTrail',
    label: 'Start a trail',
    icon: 'reply',
    isOffered: (message, { canMessage }) => canMessage && canHaveTrail(message) && !message.thread,
  },
  {
    key: 'edit',
    label: 'Edit',
    icon: 'pencil',
    isOffered: (message, { mine, canMessage }) => mine && canMessage && hasWords(message),
  },
  {
    key: 'unpreview',
    label: 'Remove link preview',
    icon: 'link',
    isOffered: ({ linkPreview }, { mine, canMessage }) => mine && canMessage && Boolean(linkPreview),
  },
  { key: 'delete', label: 'Delete', icon: 'trash', danger: true, isOffered: (_, { mine }) => mine },
  {
    key: 'pin',
    label: 'Pin',
    icon: 'pin',
    isOffered: (message, { pinned }) => pinned === false && isPinnable(message),
  },
  {
    key: 'unpin',
    label: 'Unpin',
    icon: 'unpin',
    isOffered: (message, { pinned }) => pinned === true && isPinnable(message),
  },
  { key: 'unread', label: 'Mark unread', icon: 'bell', isOffered: ({ event }, { mine }) => !mine && !event },
  {
    key: 'report',
    label: 'Report message',
    icon: 'flag',
    danger: true,
    isOffered: (_, { mine }) => !mine,
  },
];

/**
 * Keeps the order of ROWS, whatever the order of the actions. My own text message with pinned
 * true, given the actions to match, yields reply, copy, forward, edit, delete, unpin; without an
 * edit action the same list comes without edit.
 */
export const offeredActions = (message: Message, actions: MessageActions, circumstances: Circumstances) =>
  ROWS.filter(({ key, isOffered }) => actions[key] && isOffered(message, circumstances));

/** The actions that need nothing of the screen they are offered on. */
export const commonActions: MessageActions = {
  copy: async ({ body }) => {
    if (!(await copyText(body))) inform("Couldn't copy that");
  },
  forward: ({ id }) => openForward(id),
  // Wrapped so that only the message is passed on and the consequence keeps its default text.
  delete: (message) => deleteMessage(message),
  unpreview: removePreview,
  // The name comes from the people already in the store; for a sender who isn't there the report
  // speaks of 'them'.
  report: ({ id, conversationId, senderId }) => {
    const name = useStore.getState().people[senderId]?.displayName ?? 'them';
    openReport({ userId: senderId, name, messageId: id, conversationId });
  },
  more: async (message) => {
    const emoji = await pickEmoji();
    if (emoji !== null) react(message, emoji);
  },
};

/** Reply and edit, on a screen where the chat's `Composer` stands. */
export const writingActions: MessageActions = {
  reply: (message) => startReply(message.conversationId, message),
  edit: (message) => startEdit(message.conversationId, message),
};

/** On a screen that knows its chat's pins. */
export const pinActions: MessageActions = {
  pin: (message) => setPinned(message, true),
  unpin: (message) => setPinned(message, false),
};

/** Asks first. True once it's deleted. */
export async function deleteMessage(
  message: Message,
  consequence = 'It’s removed for everyone in the chat.',
): Promise<boolean> {
  const { conversationId, id, body, attachments } = message;
  // Watches for this same message being deleted elsewhere while the question is open. Updates also
  // come for other changes, so both the id and the deleted flag are checked.
  const onDeleted = (run: () => void) =>
    onLive((kind, payload) => {
      if (kind === 'message:updated' && payload.message.id === id && payload.message.deleted) run();
    });
  // The quote joins a summary of the attachments and the shortened text with a dot, and leaves out
  // whichever is empty.
  const agreed = await askUntil(onDeleted, () =>
    confirm({
      title: 'Delete this message?',
      quote: [attachmentSummary(attachments), shortBody(body)].filter(Boolean).join(' · '),
      message: consequence,
      confirmLabel: 'Delete',
      danger: true,
    }),
  );
  if (!agreed) return false;
  const result = await setDeleted(message);
  // When the answer carries no message, a deleted copy is made here with its text and attachments
  // emptied, so that the chat doesn't go on showing them.
  if (result.ok) updateMessage(result.data ?? { ...message, body: '', attachments: [], deleted: true });
  else await tellRefusal(conversationId, "Couldn't delete it", result.message);
  // False covers a refusal as well as a no, so a caller can leave the message's screen on true
  // alone.
  return result.ok;
}

async function removePreview({ conversationId, id }: Message): Promise<void> {
  const result = await whileSignedIn(api.removePreview(conversationId, id));
  if (result.ok) updateMessage(result.data);
  else await tellRefusal(conversationId, "Couldn't remove it", result.message);
}

/** Asks what shall become of a message that couldn't be sent. */
export async function retryOrDiscard({ id }: Message): Promise<void> {
  // With the network back, it goes out by itself.
  const onResent = (run: () => void) =>
    useOutbox.subscribe(({ items }) => items[id]?.status !== 'failed' && run());
  // The watch above also fires when the message is no longer in the outbox, since a missing status
  // isn't 'failed' either.
  const choice = await askUntil(onResent, () =>
    chooseFrom([
      { key: 'retry', label: 'Try again', icon: 'refresh' },
      { key: 'discard', label: 'Delete it', icon: 'trash', danger: true },
    ]),
  );
  // Any outcome other than these two keys leaves the message in the outbox as it is.
  if (choice === 'retry') retry(id);
  if (choice === 'discard') discard(id);
}
