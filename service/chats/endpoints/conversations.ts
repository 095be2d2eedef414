/*
 * Lists a person's chats and changes how that person keeps them: order, pins, closing, muting and
 * read state. Most of this lives on the caller's own membership in the chat, which the handlers
 * change in place. Afterwards they send the news to the caller's id, so it is not announced to the
 * other members. Reading is the exception, as a direct chat's partner may be told of it.
 */
import { isOneOf, MAX_PINNED, MUTE_CHOICES, muteUntil } from '@/rules';
import { tellMyCounts } from '../../constellations/nebulas';
import type { Account } from '../../people/state';
import { account } from '../../people/views';
import { pushRead } from '../../pushes/messages';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf, textsOf } from '../../server/http';
import { stamp } from '../../server/time';
import { chatHere, chatOf, directChat, messageIn, sharesReading } from '../access';
import { readBefore, readSignals } from '../reading';
import { conversationOf } from '../views';
import { tellChats } from '../writing';

const durations = MUTE_CHOICES.map(({ duration }) => duration);

/** My chats, and how I keep each of them. */
export const conversations: Family = (app, service) => {
  const { state, live } = service;

  // Nebula chats are left out, so they don't appear in the list and don't count as pinned below.
  const myChats = (me: Account) =>
    [...state.chats.values()].filter((chat) => chat.kind !== 'nebula' && chat.members.has(me.id));

  app.get('/conversations', (c) => {
    const { me } = signedIn(c, service);
    return c.json({ conversations: myChats(me).map((chat) => conversationOf(service, chat, me)) });
  });

  app.post('/conversations/dm', async (c) => {
    const { me } = signedIn(c, service);
    const other = account(service, textOf((await fields(c)).userId));
    if (other === me) refuse(400, "That's you!");
    // Friendship is needed only to begin a chat; one that already exists can still be opened
    // without it. The check has to come before directChat, which creates the chat when there is
    // none.
    const known = myChats(me).some((chat) => chat.kind === 'dm' && chat.members.has(other.id));
    if (!known && !me.friends.has(other.id)) {
      refuse(403, `You can only message ${other.displayName} once you're friends.`);
    }
    return c.json({ conversation: conversationOf(service, directChat(service, me.id, other.id), me) });
  });

  // The caller's own order of things: each list holds every chat of its kind, top first.
  app.put('/conversations/pins/order', async (c) => {
    const { me } = signedIn(c, service);
    // Pin times double as the order. The clock is read once and the place in the list is added, so
    // from 5000 three chats get 5000, 5001 and 5002.
    const start = Date.now();
    textsOf((await fields(c)).ids).forEach((id, i) => {
      const { membership } = chatOf(service, id, me);
      // Chats that aren't pinned are passed over, so sending an order can't pin anything.
      if (membership.pinnedAt) membership.pinnedAt = stamp(start + i);
    });
    tellChats(service, [me.id]);
    return done(c);
  });

  app.put('/conversations/groups/order', async (c) => {
    const { me } = signedIn(c, service);
    textsOf((await fields(c)).ids).forEach((id, i) => {
      // Positions count from 0 at the top.
      chatOf(service, id, me).membership.groupPosition = i;
    });
    tellChats(service, [me.id]);
    return done(c);
  });

  app.put('/conversations/:id/pin', (c) => {
    const { me, membership } = chatHere(c, service);
    const pinned = myChats(me).filter((chat) => chat.members.get(me.id)?.pinnedAt).length;
    // The limit applies to new pins only. Pinning a pinned chat again passes even at the limit,
    // and keeps its old time and with it its place.
    if (!membership.pinnedAt && pinned >= MAX_PINNED) refuse(400, `You can pin at most ${MAX_PINNED} chats.`);
    membership.pinnedAt ??= stamp();
    // Pinning also reopens a chat that was closed.
    membership.closedAt = null;
    tellChats(service, [me.id]);
    return done(c);
  });

  app.delete('/conversations/:id/pin', (c) => {
    const { me, membership } = chatHere(c, service);
    membership.pinnedAt = null;
    tellChats(service, [me.id]);
    return done(c);
  });

  app.put('/conversations/:id/close', (c) => {
    const { me, membership } = chatHere(c, service);
    membership.closedAt = stamp();
    tellChats(service, [me.id]);
    return done(c);
  });

  app.delete('/conversations/:id/close', (c) => {
    const { me, membership } = chatHere(c, service);
    membership.closedAt = null;
    tellChats(service, [me.id]);
    return done(c);
  });

  app.put('/conversations/:id/mute', async (c) => {
    const { duration } = await fields(c);
    const { me, chat, membership } = chatHere(c, service);
    // The duration comes from the request as an unknown value, so it must be one of the offered
    // choices before muteUntil works with it.
    if (!isOneOf(durations, duration)) return refuse(400, 'Choose how long to mute this chat.');
    membership.mutedUntil = muteUntil(duration, Date.now());
    tellChats(service, [me.id]);
    tellMyCounts(service, chat, me);
    return c.json({ mutedUntil: membership.mutedUntil });
  });

  app.delete('/conversations/:id/mute', (c) => {
    const { me, chat, membership } = chatHere(c, service);
    membership.mutedUntil = null;
    tellChats(service, [me.id]);
    tellMyCounts(service, chat, me);
    return c.json({ mutedUntil: null });
  });

  app.post('/conversations/:id/read', (c) => {
    const { me, chat, membership } = chatHere(c, service);
    const last = chat.messages.at(-1);
    // Reading again with nothing new changes and sends nothing. In a chat without messages, only
    // signals can lead into this block.
    if (readSignals(chat, me.id) || (last && membership.readAt < last.createdAt)) {
      // The read time is never earlier than the newest message. If the clock says 1000 but that
      // message is stamped 1005, it becomes 1005; with 1000 the chat would still count as unread
      // in the check above.
      const readAt = stamp(Math.max(Date.now(), Date.parse(last?.createdAt ?? membership.readAt)));
      membership.readAt = readAt;
      const reader = sharesReading(service, chat, me);
      // My own id is always among the receivers. Another one joins only in a direct chat where
      // sharesReading finds a partner, so group members don't learn who has read.
      live.emit([me.id, ...(reader ? [reader.id] : [])], 'conversation:read', {
        conversationId: chat.id,
        userId: me.id,
        readAt,
      });
      tellMyCounts(service, chat, me);
      pushRead(service, chat, me, readAt);
    }
    return done(c);
  });

  app.post('/conversations/:id/unread', async (c) => {
    const messageId = textOf((await fields(c)).messageId);
    const { me, chat } = chatHere(c, service);
    // Looks only among the chat's own messages, so the id of a message in a thread is refused.
    readBefore(chat, me.id, messageIn(chat, messageId));
    live.emit([me.id], 'conversation:unread', { conversationId: chat.id });
    tellMyCounts(service, chat, me);
    return c.json({});
  });
};
