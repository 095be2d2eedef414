import type { ForwardTarget, Message } from '@/core/records';
import {
  canBeSeen,
  chatTitle,
  FORWARD_TARGETS_MAX,
  gifFallback,
  MAX_REACTIONS_PER_PERSON,
  MESSAGE_MAX,
  memberCountLabel,
} from '@/rules';
import { nebulaLabel } from '@/rules/nebulas';
import { mayErase, nebulaOfChat } from '../../constellations/access';
import { writeLog } from '../../constellations/moderationLog';
import { textOfMessage } from '../../constellations/nebulas';
import { sayInThread } from '../../constellations/threads';
import type { Account } from '../../people/state';
import { peopleOf } from '../../people/views';
import { type Family, signedIn } from '../../server/frame';
import { fields, Refusal, refuse, textOf, textsOf } from '../../server/http';
import { newId } from '../../server/ids';
import { stamp } from '../../server/time';
import {
  canWrite,
  chatHere,
  chatOf,
  isCutOff,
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
import { activityAt, conversationOf, namedIn, previewOf } from '../views';
import { change, erase, naming, say } from '../writing';
import { takeUploads } from './attachments';

/** Pictures, flags and keycaps. */
const EMOJI = /^[\p{Extended_Pictographic}\p{Regional_Indicator}]|\u20E3$/u;
/** How long it takes to look behind a link. */
const PREVIEW_MS = 300;

export const messages: Family = (app, service) => {
  const { state, settings } = service;

  const { lanterns } = state;

  // A lantern fades once everybody has read it, and is gone when it has faded.
  service.everySecond(() => {
    for (const [message, chat] of lanterns) {
      const { deleted, lanternFadeAt, createdAt } = message;
      if (deleted) lanterns.delete(message);
      else if (lanternFadeAt) {
        if (Date.parse(lanternFadeAt) <= Date.now()) erase(service, chat, message);
      } else if ([...chat.members.values()].every(({ readAt }) => readAt >= createdAt)) {
        change(service, chat, message, { lanternFadeAt: stamp(Date.now() + settings.lanternFadeMs) });
      }
    }
  });

  function lookBehindLink(chat: Chat, message: Message) {
    const { body } = message;
    const linkPreview = linkPreviewFor(body);
    if (!linkPreview) return;
    service.after(PREVIEW_MS, () => {
      if (!message.deleted && message.body === body) change(service, chat, message, { linkPreview });
    });
  }

  function checkBody(body: string) {
    if (body.length > MESSAGE_MAX) refuse(400, `Messages can be at most ${MESSAGE_MAX} characters.`);
  }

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

  function targetOf(chat: Chat, me: Account): ForwardTarget | null {
    if (chat.kind === 'nebula') {
      const { cx, nebula } = nebulaOfChat(state, chat) ?? {};
      if (!cx || nebula?.kind !== 'text') return null;
      const { id: constellationId, name: subtitle, color, icon } = cx;
      return {
        conversationId: chat.id,
        kind: 'nebula',
        title: nebulaLabel(nebula),
        subtitle,
        constellationId,
        color,
        iconVersion: icon?.version ?? null,
      };
    }
    const { kind, partner, ...about } = conversationOf(service, chat, me);
    return {
      conversationId: chat.id,
      kind,
      title: chatTitle({ kind, partner, ...about }),
      subtitle: partner ? `@${partner.username}` : memberCountLabel(about.memberCount),
      ...(partner && { userId: partner.id, avatarVersion: partner.avatarVersion }),
    };
  }

  app.get('/conversations/forward-targets', (c) => {
    const { me } = signedIn(c, service);
    const targets = [...state.chats.values()]
      .filter((chat) => chat.members.has(me.id) && canWrite(service, chat, me))
      .sort((a, b) => (activityAt(a) < activityAt(b) ? 1 : -1))
      .flatMap((chat) => targetOf(chat, me) ?? []);
    return c.json({ targets });
  });

  app.get('/conversations/messages/search', (c) => {
    const { me } = signedIn(c, service);
    const wanted = (c.req.query('q') ?? '').trim().toLowerCase();
    const only = c.req.query('chat');
    const chats = only
      ? [chatOf(service, only, me).chat]
      : [...state.chats.values()].filter((chat) => chat.kind !== 'nebula' && chat.members.has(me.id));
    const found = chats
      .flatMap((chat) => chat.messages)
      .filter((one) => wanted.length > 1 && !one.deleted && !isEvent(one))
      .filter(({ body }) => body.toLowerCase().includes(wanted))
      .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
    const start = found.findIndex(({ id }) => id === c.req.query('before')) + 1;
    const results = found.slice(start, start + settings.pageSize);
    return c.json({
      results,
      people: peopleOf(service, namedIn(results), me),
      hasMore: found.length > start + results.length,
    });
  });

  app.post('/conversations/messages/:mid/forward', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    const to = [...new Set(textsOf(form.to))];
    if (to.length === 0 || to.length > FORWARD_TARGETS_MAX)
      refuse(400, `Pick up to ${FORWARD_TARGETS_MAX} chats.`);
    const from = [...state.chats.values()].find(
      (chat) => chat.members.has(me.id) && chat.messages.some(({ id }) => id === c.req.param('mid')),
    );
    if (!from) return refuse(404, "We couldn't find that message.");
    const home = nebulaOfChat(state, from)?.cx;
    if (home?.forwarding === false) refuse(403, `Messages of ${home.name} can't be forwarded.`);
    const original = messageIn(from, c.req.param('mid'));
    if (original.deleted) refuse(404, 'That message was deleted.');
    const { lantern, poll, game, buttons } = original;
    if (isEvent(original) || lantern || poll || game || buttons) refuse(400, "That can't be forwarded.");
    const note = textOf(form.note).trim();
    checkBody(note);

    const source = original.forwarded ?? {
      name: state.accounts.get(original.senderId)?.displayName ?? 'Somebody',
      where: home?.name ?? from.name,
      at: original.createdAt,
    };
    const isPublic = home && home.visibility !== 'invite' && !original.forwarded;
    /** A private group may be a surprise: only its members read its name. */
    const mayNameSource = (chat: Chat) =>
      isPublic || [...chat.members.keys()].every((id) => from.members.has(id));

    const sent: unknown[] = [];
    const failed: { conversationId: string; reason: string }[] = [];
    for (const conversationId of to) {
      try {
        const { chat } = chatOf(service, conversationId, me);
        mayWrite(service, chat, me);
        sent.push(
          say(service, chat, {
            senderId: me.id,
            body: original.body,
            attachments: original.attachments.map((attachment) => copyFile(attachment.id, chat.id)),
            gif: original.gif,
            linkPreview: original.linkPreview,
            forwarded: mayNameSource(chat) ? source : { ...source, where: null },
          }),
        );
        if (note) say(service, chat, { senderId: me.id, body: note, ...naming(service, chat, me, note) });
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        failed.push({ conversationId, reason: error.message });
      }
    }
    return c.json({ sent, failed });
  });

  function copyFile(id: string, conversationId: string) {
    const upload = state.uploads.get(id) ?? refuse(404, 'That file is gone.');
    const attachment = { ...upload.attachment, id: newId() };
    state.uploads.set(attachment.id, { ...upload, attachment, conversationId });
    return attachment;
  }

  app.get('/conversations/:id/messages', (c) => {
    const { me, chat } = chatHere(c, service);
    const talk = talkIn(chat, c.req.query('thread'));
    const before = c.req.query('before');
    const end = before ? talk.messages.indexOf(messageIn(talk, before)) : talk.messages.length;
    const start = Math.max(0, end - settings.pageSize);
    const page = talk.messages.slice(start, end);
    return c.json({ messages: page, people: peopleOf(service, namedIn(page), me), hasMore: start > 0 });
  });

  app.post('/conversations/:id/messages', async (c) => {
    const form = await fields(c);
    const { me, chat } = chatHere(c, service);
    const clientId = textOf(form.clientId);
    const key = `${me.id} ${clientId}`;
    const first = clientId && chat.posted.get(key);
    if (first) return c.json({ message: messageAnywhere(chat, first) });

    const thread = form.threadId ? threadIn(chat, textOf(form.threadId)) : undefined;
    const alsoInNebula = thread?.parentMessageId && form.alsoInNebula === true;
    if (thread) mayReply(service, chat, me);
    if (!thread || alsoInNebula) mayWrite(service, chat, me);
    const body = textOf(form.body);
    checkBody(body);
    const replyToId = textOf(form.replyToId);
    const replyTo = replyToId ? previewOf(messageIn(thread ?? chat, replyToId)) : null;
    const attachments = takeUploads(service, chat, me, textsOf(form.attachmentIds));
    const gif = state.gifs.find(({ id }) => id === (form.gif as { id?: string } | undefined)?.id);
    if (!canBeSeen(body) && attachments.length === 0 && !gif) refuse(400, 'Write something first.');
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
    checkBody(body);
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
    if (cx && message.senderId !== me.id) {
      const details = { nebula: nebula?.name, excerpt: textOfMessage(message) };
      writeLog(cx, 'message_deleted', me, { id: message.senderId }, details, nebula?.id);
    }
    erase(service, chat, message);
    return c.json({ message });
  });

  for (const method of ['put', 'delete'] as const) {
    app[method]('/conversations/:id/messages/:mid/reactions/:emoji', (c) => {
      const { me, chat } = chatHere(c, service);
      // Friends of the past may still react.
      if (isCutOff(service, chat, me)) refuse(403, "You can't react here anymore.");
      const message = messageAnywhere(chat, c.req.param('mid'));
      if (message.deleted) refuse(404, 'That message was deleted.');
      if (method === 'put' && chat.kind === 'nebula')
        (message.threadId ? mayReply : mayWrite)(service, chat, me);
      const emoji = c.req.param('emoji');
      if (emoji.length > 32 || !EMOJI.test(emoji)) refuse(400, "That isn't an emoji.");
      const others = message.reactions.map((reaction) =>
        reaction.emoji === emoji
          ? { emoji, userIds: reaction.userIds.filter((id) => id !== me.id) }
          : reaction,
      );
      if (method === 'put') {
        const mineSoFar = others.filter(({ userIds }) => userIds.includes(me.id)).length;
        if (mineSoFar >= MAX_REACTIONS_PER_PERSON) refuse(400, "That's enough reactions for one message.");
        const same = others.find((reaction) => reaction.emoji === emoji);
        if (same) same.userIds.push(me.id);
        else others.push({ emoji, userIds: [me.id] });
      }
      const reactions = others.filter(({ userIds }) => userIds.length > 0);
      return c.json({ message: change(service, chat, message, { reactions }) });
    });
  }
};
