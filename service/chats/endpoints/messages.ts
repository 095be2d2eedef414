/*
 * Searches, lists, sends, edits and deletes chat messages, in the main talk or in a thread.
 * Sending and editing store the message first and look for a link preview a moment later, so the
 * answer doesn't wait for it. Edits and deletions pass through mine, which decides who may touch a
 * message. Sent lanterns are also kept in a shared map, which a timer goes through every second to
 * fade and erase them.
 */
import type { Message } from '@/core/records';
import { canBeSeen, gifFallback } from '@/rules';
import { startedGame } from '@/rules/games';
import { mayErase, nebulaOfChat } from '../../constellations/access';
import { writeLog } from '../../constellations/moderationLog';
import { textOfMessage } from '../../constellations/nebulas';
import { sayInThread } from '../../constellations/threads';
import type { Account } from '../../people/state';
import { peopleOf } from '../../people/views';
import { type Family, signedIn } from '../../server/frame';
import { fields, refuse, textOf, textsOf } from '../../server/http';
import { stamp } from '../../server/time';
import {
  chatHere,
  chatOf,
  mayReply,
  mayWrite,
  messageAnywhere,
  messageIn,
  talkIn,
  threadIn,
} from '../access';
import { linkPreviewFor } from '../links';
import { isEvent } from '../reading';
import type { Chat } from '../state';
import { namedIn, previewOf } from '../views';
import { change, checkLength, erase, naming, say } from '../writing';
import { takeUploads } from './attachments';

/** How long it takes to look behind a link. */
const PREVIEW_MS = 300;

export const messages: Family = (app, service) => {
  const { state, settings } = service;

  // Maps a lantern's message to its chat, so the timer needn't search all the chats.
  const { lanterns } = state;

  // The sender doesn't count as a reader, and a read at the very time of sending does count.
  const isReadByAll = (chat: Chat, { senderId, createdAt }: Message) =>
    [...chat.members].every(([id, { readAt }]) => id === senderId || readAt >= createdAt);

  // A lantern fades once everybody has read it, and is gone when it has faded.
  service.everySecond(() => {
    // A lantern takes several rounds: the first that finds it read by all sets lanternFadeAt, a
    // later one past that time erases it, and one that finds it deleted drops it from the map.
    // Because lanternFadeAt is tested before the readers, somebody who joins during the fade
    // doesn't stop it.
    for (const [message, chat] of lanterns) {
      const { deleted, lanternFadeAt } = message;
      if (deleted) lanterns.delete(message);
      else if (lanternFadeAt) {
        if (Date.parse(lanternFadeAt) <= Date.now()) erase(service, chat, message);
      } else if (isReadByAll(chat, message)) {
        change(service, chat, message, { lanternFadeAt: stamp(Date.now() + settings.lanternFadeMs) });
      }
    }
  });

  // The text is remembered at the start and compared again when the timer fires. If the message
  // was edited or deleted within those 300 ms, the preview for the old text is thrown away.
  function lookBehindLink(chat: Chat, message: Message) {
    const { body } = message;
    const linkPreview = linkPreviewFor(body);
    if (!linkPreview) return;
    service.after(PREVIEW_MS, () => {
      if (!message.deleted && message.body === body) change(service, chat, message, { linkPreview });
    });
  }

  // Finds a message the caller may change. With isErased, which only the delete route sets,
  // somebody mayErase approves of can also act on another person's message in a nebula; editing
  // stays with the sender. Deleted messages and event lines are refused even to their sender.
  function mine(me: Account, chatId: string, messageId: string, isErased = false) {
    const { chat } = chatOf(service, chatId, me);
    const message = messageAnywhere(chat, messageId);
    const cx = isErased && nebulaOfChat(state, chat)?.cx;
    if (message.senderId !== me.id && !(cx && mayErase(cx, me.id, message.senderId))) {
      refuse(403, 'Only the sender can do that.');
    }
    if (message.deleted) refuse(404, 'That message was deleted.');
    if (isEvent(message)) refuse(400, "That line can't be changed.");
    return { chat, message };
  }

  app.get('/conversations/messages/search', (c) => {
    const { me } = signedIn(c, service);
    // Fewer than two characters find nothing, since the filter below wants more than one.
    const wanted = (c.req.query('q') ?? '').trim().toLowerCase();
    const only = c.req.query('chat');
    // Without a chosen chat the search covers the chats this person is a member of, but no
    // nebulas. A chosen chat goes through chatOf instead, so a nebula can be searched by naming
    // it.
    const chats = only
      ? [chatOf(service, only, me).chat]
      : [...state.chats.values()].filter((chat) => chat.kind !== 'nebula' && chat.members.has(me.id));
    const found = chats
      .flatMap((chat) => chat.messages)
      .filter((one) => wanted.length > 1 && !one.deleted && !isEvent(one))
      .filter(({ body }) => (startedGame(body) ?? body).toLowerCase().includes(wanted))
      .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
    // An absent or unknown id gives -1, and adding 1 starts at the newest result. If the last
    // result shown was at index 19, the next page starts at 20.
    const start = found.findIndex(({ id }) => id === c.req.query('before')) + 1;
    const results = found.slice(start, start + settings.pageSize);
    return c.json({
      results,
      people: peopleOf(service, namedIn(results), me),
      hasMore: found.length > start + results.length,
    });
  });

  app.get('/conversations/:id/messages', (c) => {
    const { me, chat } = chatHere(c, service);
    const talk = talkIn(chat, c.req.query('thread'));
    const before = c.req.query('before');
    // The page ends just before the given message. With 120 messages and pages of 50, the first
    // answer holds 70 to 119, the next 20 to 69, and the last 0 to 19 with hasMore false.
    const end = before ? talk.messages.indexOf(messageIn(talk, before)) : talk.messages.length;
    const start = Math.max(0, end - settings.pageSize);
    const page = talk.messages.slice(start, end);
    return c.json({ messages: page, people: peopleOf(service, namedIn(page), me), hasMore: start > 0 });
  });

  app.post('/conversations/:id/messages', async (c) => {
    const form = await fields(c);
    const { me, chat } = chatHere(c, service);
    const clientId = textOf(form.clientId);
    // A client that repeats a request with the same clientId gets the first message back instead
    // of a second one. The sender is part of the key, so two people can use the same clientId.
    // Nothing waits between this lookup and the posted.set below, so two equal requests can't both
    // get through.
    const key = `${me.id} ${clientId}`;
    const first = clientId && chat.posted.get(key);
    if (first) return c.json({ message: messageAnywhere(chat, first) });

    const thread = form.threadId ? threadIn(chat, textOf(form.threadId)) : undefined;
    // Only a thread that hangs on a parent message can echo a reply into the main talk. Such a
    // reply needs both the right to reply and the right to write.
    const alsoInNebula = thread?.parentMessageId && form.alsoInNebula === true;
    if (thread) mayReply(service, chat, me);
    if (!thread || alsoInNebula) mayWrite(service, chat, me);
    const body = textOf(form.body);
    checkLength(body);
    const replyToId = textOf(form.replyToId);
    // A quote must come from the same thread or talk the message goes to.
    const replyTo = replyToId ? previewOf(messageIn(thread ?? chat, replyToId)) : null;
    const attachments = takeUploads(service, chat, me, textsOf(form.attachmentIds));
    const gif = state.gifs.find(({ id }) => id === (form.gif as { id?: string } | undefined)?.id);
    if (!canBeSeen(body) && attachments.length === 0 && !gif) refuse(400, 'Write something first.');
    // These fields serve both the message and its echo in the main talk. The quote is left out
    // because the echo is posted without one.
    const about = {
      senderId: me.id,
      body: gif ? gifFallback(gif) : body,
      attachments,
      ...naming(service, chat, me, body),
      ...(form.lantern === true && { lantern: true }),
      ...(gif && { gif }),
      ...(clientId && { clientId }),
    };
    const message = thread
      ? sayInThread(service, chat, thread, { ...about, replyTo })
      : say(service, chat, { ...about, replyTo });
    if (clientId) chat.posted.set(key, message.id);
    lookBehindLink(chat, message);
    if (alsoInNebula) lookBehindLink(chat, say(service, chat, about));
    if (message.lantern) lanterns.set(message, chat);
    return c.json({ message });
  });

  app.patch('/conversations/:id/messages/:mid', async (c) => {
    const { me } = signedIn(c, service);
    const body = textOf((await fields(c)).body);
    const { chat, message } = mine(me, c.req.param('id'), c.req.param('mid'));
    mayWrite(service, chat, me);
    if (!body.trim() && message.attachments.length === 0) refuse(400, 'Write something first.');
    checkLength(body);
    // This has to be worked out while the message still has its old text. With the same link, or
    // none before and after, the preview stays as it is, so one that was taken off doesn't return
    // when a typo is fixed. With another link the old preview goes at once and a new one is looked
    // for.
    const isSameLink = linkPreviewFor(body)?.url === linkPreviewFor(message.body)?.url;
    const patch = { body, ...naming(service, chat, me, body), editedAt: stamp() };
    change(service, chat, message, isSameLink ? patch : { ...patch, linkPreview: undefined });
    if (!isSameLink) lookBehindLink(chat, message);
    return c.json({ message });
  });

  app.delete('/conversations/:id/messages/:mid', (c) => {
    const { me } = signedIn(c, service);
    const { chat, message } = mine(me, c.req.param('id'), c.req.param('mid'), true);
    const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
    // Only deletions by somebody other than the sender are logged, and the excerpt is taken before
    // the message is erased.
    if (cx && message.senderId !== me.id) {
      const details = { nebula: nebula?.name, excerpt: textOfMessage(message) };
      writeLog(cx, 'message_deleted', me, { id: message.senderId }, details, nebula?.id);
    }
    erase(service, chat, message);
    return c.json({ message });
  });
};
