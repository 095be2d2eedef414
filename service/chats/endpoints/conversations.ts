import type { Context } from 'hono';
import {
  cleanGroupName,
  GROUP_MAX,
  GROUP_NAME_MAX,
  isOneOf,
  MAX_PINNED,
  MUTE_CHOICES,
  muteUntil,
} from '@/rules';
import { callIn } from '../../calls/access';
import { expel } from '../../calls/course';
import { tellMyCounts } from '../../constellations/nebulas';
import { guests } from '../../people/friendships';
import type { Account } from '../../people/state';
import { account } from '../../people/views';
import { pushRead } from '../../pushes/messages';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf, textsOf } from '../../server/http';
import { sendPicture, takePicture } from '../../server/pictures';
import { stamp } from '../../server/time';
import { chatHere, chatOf, directChat, messageIn, sharesReading } from '../access';
import { readBefore, readSignals } from '../reading';
import { type Chat, newChat, newMembership } from '../state';
import { conversationOf } from '../views';
import { note, tellChats } from '../writing';

const durations = MUTE_CHOICES.map(({ duration }) => duration);

function groupName(value: unknown) {
  const name = cleanGroupName(textOf(value));
  if (name && name.length > GROUP_NAME_MAX) {
    refuse(400, `Group names can be at most ${GROUP_NAME_MAX} characters.`);
  }
  return name;
}

export const conversations: Family = (app, service) => {
  const { state, live } = service;

  const myChats = (me: Account) =>
    [...state.chats.values()].filter((chat) => chat.kind !== 'nebula' && chat.members.has(me.id));

  function groupHere(c: Context) {
    const { me, chat } = chatHere(c, service);
    if (chat.kind !== 'group') refuse(400, 'Only groups can do that.');
    return { me, chat };
  }

  const tellMembers = (chat: Chat) => tellChats(service, chat.members.keys());

  app.get('/conversations', (c) => {
    const { me } = signedIn(c, service);
    return c.json({ conversations: myChats(me).map((chat) => conversationOf(service, chat, me)) });
  });

  app.post('/conversations/dm', async (c) => {
    const { me } = signedIn(c, service);
    const other = account(service, textOf((await fields(c)).userId));
    if (other === me) refuse(400, "That's you!");
    const known = myChats(me).some((chat) => chat.kind === 'dm' && chat.members.has(other.id));
    if (!known && !me.friends.has(other.id)) {
      refuse(403, `You can only message ${other.displayName} once you're friends.`);
    }
    return c.json({ conversation: conversationOf(service, directChat(service, me.id, other.id), me) });
  });

  app.post('/conversations/group', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    const others = guests(service, me, form.userIds);
    if (others.length < 2) refuse(400, 'Pick at least two friends.');
    if (others.length >= GROUP_MAX) refuse(400, `Groups can have at most ${GROUP_MAX} people.`);
    const name = groupName(form.name);
    const chat = newChat({ kind: 'group', createdBy: me.id, name }, [me.id, ...others]);
    state.chats.set(chat.id, chat);
    note(service, chat, me, { type: 'created', name });
    tellMembers(chat);
    return c.json({ conversation: conversationOf(service, chat, me) });
  });

  // The caller's own order of things: each list holds every chat of its kind, top first.
  app.put('/conversations/pins/order', async (c) => {
    const { me } = signedIn(c, service);
    const start = Date.now();
    textsOf((await fields(c)).ids).forEach((id, i) => {
      const { membership } = chatOf(service, id, me);
      if (membership.pinnedAt) membership.pinnedAt = stamp(start + i);
    });
    tellChats(service, [me.id]);
    return done(c);
  });

  app.put('/conversations/groups/order', async (c) => {
    const { me } = signedIn(c, service);
    textsOf((await fields(c)).ids).forEach((id, i) => {
      chatOf(service, id, me).membership.groupPosition = i;
    });
    tellChats(service, [me.id]);
    return done(c);
  });

  app.patch('/conversations/:id', async (c) => {
    const form = await fields(c);
    const { me, chat } = groupHere(c);
    if (form.name === undefined) refuse(400, 'Give the group a name.');
    const name = groupName(form.name);
    if (chat.name !== name) {
      chat.name = name;
      note(service, chat, me, { type: 'renamed', name });
      tellMembers(chat);
    }
    return c.json({ conversation: conversationOf(service, chat, me) });
  });

  app.post('/conversations/:id/members', async (c) => {
    const form = await fields(c);
    const { me, chat } = groupHere(c);
    const userIds = guests(service, me, form.userIds).filter((id) => !chat.members.has(id));
    if (userIds.length === 0) refuse(400, "They're in this group already.");
    if (chat.members.size + userIds.length > GROUP_MAX) {
      refuse(400, `Groups can have at most ${GROUP_MAX} people.`);
    }
    for (const id of userIds) chat.members.set(id, newMembership());
    note(service, chat, me, { type: 'added', userIds });
    tellMembers(chat);
    return done(c);
  });

  app.delete('/conversations/:id/members/:userId', (c) => {
    const { me, chat } = groupHere(c);
    const userId = c.req.param('userId');
    if (!chat.members.has(userId)) refuse(404, "They aren't in this group.");
    if (userId !== me.id && chat.createdBy !== me.id) refuse(403, 'Only the owner can remove people.');
    const call = callIn(service, chat);
    if (call) expel(service, call, account(service, userId));
    chat.members.delete(userId);
    note(service, chat, me, userId === me.id ? { type: 'left' } : { type: 'removed', userId });
    const [heir] = chat.members.keys();
    if (userId === chat.createdBy && heir) chat.createdBy = heir;
    if (!heir) state.chats.delete(chat.id);
    tellChats(service, [userId, ...chat.members.keys()]);
    return done(c);
  });

  app.put('/conversations/:id/photo', async (c) => {
    const { me, chat } = groupHere(c);
    chat.photo = await takePicture(c);
    note(service, chat, me, { type: 'photo', removed: false });
    tellMembers(chat);
    return c.json({ photoVersion: chat.photo.version });
  });

  app.delete('/conversations/:id/photo', (c) => {
    const { me, chat } = groupHere(c);
    if (chat.photo) {
      chat.photo = null;
      note(service, chat, me, { type: 'photo', removed: true });
      tellMembers(chat);
    }
    return c.json({});
  });

  app.get('/conversations/:id/photo/:version', (c) => {
    const { chat } = chatHere(c, service);
    return sendPicture(c, chat.photo, c.req.param('version'));
  });

  app.put('/conversations/:id/pin', (c) => {
    const { me, membership } = chatHere(c, service);
    const pinned = myChats(me).filter((chat) => chat.members.get(me.id)?.pinnedAt).length;
    if (!membership.pinnedAt && pinned >= MAX_PINNED) refuse(400, `You can pin at most ${MAX_PINNED} chats.`);
    membership.pinnedAt ??= stamp();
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
    membership.readAt = membership.closedAt;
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
    if (readSignals(chat, me.id) || (last && membership.readAt < last.createdAt)) {
      const readAt = stamp(Math.max(Date.now(), Date.parse(last?.createdAt ?? membership.readAt)));
      membership.readAt = readAt;
      const reader = sharesReading(service, chat, me);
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
    readBefore(chat, me.id, messageIn(chat, messageId));
    live.emit([me.id], 'conversation:unread', { conversationId: chat.id });
    tellMyCounts(service, chat, me);
    return c.json({});
  });
};
