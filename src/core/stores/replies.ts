import { compareTimes } from '@/rules';
import { threadsApi } from '../api';
import { tap } from '../device/sounds';
import { type ApiResult, isRefusal } from '../http';
import { sameSession, whileSignedIn } from '../late';
import { untold } from '../patience';
import type { Message } from '../records';
import { onSignOut } from '../session';
import { reloadLatest } from './history';
import {
  chatMessages,
  heldIn,
  isLocal,
  newEcho,
  putMessage,
  removeMessage,
  setChatMessages,
} from './messages';
import { onReceive, tellReceived } from './onReceive';
import { changeWriting, forgetWords, returnWords, writingIn } from './writing';

/** By message: the echo whose place it took, so that its row in the list stays. */
const echoes = new Map<string, string>();

export const replyKey = (messageId: string): string => echoes.get(messageId) ?? messageId;

/** By thread, what ends with the newest reply: they go out one after another, as they were written. */
const turns = new Map<string, Promise<unknown>>();

/** A reply that got no answer. `after` is when the newest message was sent that was here before it. */
type Unsure = { echo: Message; after: string };

/** They may have arrived all the same, though their words have been given back. */
let unsure: Unsure[] = [];

/** By echo: those that are being posted. */
const posting = new Map<string, Unsure>();

onSignOut(() => {
  echoes.clear();
  turns.clear();
  unsure = [];
  posting.clear();
});

/** The server doesn't know one reply from another with the same words, but it has stored this one since. */
const isStored = ({ echo, after }: Unsure, message: Message) =>
  !isLocal(message) &&
  !echoes.has(message.id) &&
  message.threadId === echo.threadId &&
  message.senderId === echo.senderId &&
  message.body === echo.body &&
  compareTimes(message.createdAt, after) > 0;

onReceive((message) => {
  // It can come with a page of the thread, before the answer to its own post.
  const posted = [...posting.values()].find((reply) => isStored(reply, message));
  if (posted) take(message, posted.echo);

  const arrived = unsure.find((reply) => isStored(reply, message));
  if (!arrived) return;
  const { body } = arrived.echo;
  const threadId = heldIn(arrived.echo);
  // It's rather the same words that were sent again.
  if (chatMessages(threadId).list.some((held) => isLocal(held) && held.body === body)) return;
  unsure = unsure.filter((reply) => reply !== arrived);
  hasArrived(threadId, arrived.echo);
  forgetWords(threadId, body);
});

/** Until then its words are kept with those of the thread: so they are there again when the app ended meanwhile. */
const hasArrived = (threadId: string, echo: Message) =>
  changeWriting(threadId, (now) => ({
    ...now,
    replies: now.replies?.filter(({ echoId }) => echoId !== echo.id),
  }));

/** There is one copy of a message, whether it comes live or with the answer to its own post. */
function take(message: Message, echo?: Message) {
  const threadId = heldIn(message);
  if (echo) {
    removeMessage(threadId, echo.id);
    hasArrived(threadId, echo);
  }
  if (chatMessages(threadId).list.some(({ id }) => id === message.id)) return;
  if (echo) echoes.set(message.id, echo.id);
  putMessage(message);
}

/** The server doesn't know which echo stands for a reply, so the oldest with the same words goes: one for each. */
export function receiveReply(message: Message): void {
  tellReceived(message);
  const { list } = chatMessages(heldIn(message));
  if (list.some(({ id }) => id === message.id)) return;
  const isMine = (held: Message) =>
    isLocal(held) && held.senderId === message.senderId && held.body === message.body;
  take(message, list.find(isMine));
}

/** Gives back the words that didn't arrive, in their order, in front of what was typed since. */
export function returnUnsent(threadId: string): void {
  if (turns.has(threadId)) return;
  const { replies = [] } = writingIn(threadId);
  changeWriting(threadId, (now) => ({ ...now, replies: undefined }));
  const words = replies.map(({ text }) => text).join('\n');
  if (words) returnWords(threadId, words, replies[0]?.reply);
}

type Reply = {
  /** The nebula's chat. */
  chatId: string;
  threadId: string;
  body: string;
  replyTo?: Message;
  /** In the nebula's own chat, too. */
  also: boolean;
};

/** Shows a reply at once and posts it. After a refusal it stands in the thread's field again. */
export async function sendReply({ chatId, threadId, body, replyTo, also }: Reply) {
  const echo = newEcho({ conversationId: chatId, threadId, body }, replyTo);
  tap.light();
  setChatMessages(threadId, {});
  putMessage(echo);
  changeWriting(threadId, ({ replies = [], ...now }) => ({
    ...now,
    replies: [...replies, { echoId: echo.id, text: body, reply: replyTo }],
  }));

  const current = sameSession();
  const post = async (): Promise<ApiResult<Message>> => {
    const newest = chatMessages(threadId).list.findLast((message) => !isLocal(message));
    const earlier = unsure.find((one) => one.echo.threadId === threadId && one.echo.body === body);
    const reply = { echo, after: earlier?.after ?? newest?.createdAt ?? '' };
    posting.set(echo.id, reply);
    const isMine = ({ id }: Message) => echoes.get(id) === echo.id;
    // The same words got no answer, and were given back: they may be there all the same.
    if (earlier) {
      unsure = unsure.filter((one) => one !== earlier);
      await whileSignedIn(reloadLatest(threadId));
    }
    const there = earlier && chatMessages(threadId).list.find(isMine);
    const result: ApiResult<Message> = there
      ? { ok: true, data: there }
      : await untold(() => threadsApi.send(chatId, threadId, body, replyTo?.id, also));
    posting.delete(echo.id);
    // Whoever signed out meanwhile hears no more of it.
    if (!current()) return new Promise<never>(() => {});
    // When only the answer was lost, the live copy has taken the echo's place.
    const stored = result.ok
      ? result.data
      : chatMessages(threadId).list.find(
          (message) => isMine(message) || (!isRefusal(result) && isStored(reply, message)),
        );
    if (stored) {
      take({ ...stored, threadId }, echo);
      return { ok: true, data: stored };
    }
    removeMessage(threadId, echo.id);
    if (!result.ok && !isRefusal(result)) unsure.push(reply);
    return result;
  };
  const turn = (turns.get(threadId) ?? Promise.resolve()).then(post);
  turns.set(threadId, turn);
  const result = await turn;
  if (turns.get(threadId) === turn) {
    turns.delete(threadId);
    returnUnsent(threadId);
  }
  return result;
}
