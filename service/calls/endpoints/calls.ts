/*
 * Answers the requests by which people start, find, join, leave and widen calls, and lets friends
 * watch one another's broadcasts. The handlers check who asks and what they may do, then change
 * the open call kept in `state.calls` through the functions of the call's course. `ring` only
 * marks and notifies people, so the routes that ring into a running call settle it afterwards.
 * Listeners for lost connections and ended sessions, and a check every second, take people out who
 * send no request themselves.
 */
import type { Context } from 'hono';
import { GROUP_MAX } from '@/rules';
import { canWrite, chatOf } from '../../chats/access';
import { newChat, newMembership } from '../../chats/state';
import { conversationOf } from '../../chats/views';
import { note, tellChats } from '../../chats/writing';
import { guests } from '../../people/friendships';
import { peopleOf } from '../../people/views';
import { roomAccess } from '../../rooms/access';
import { broadcastRoom } from '../../rooms/rooms';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf, textsOf } from '../../server/http';
import { callIn, callOf, joinedHere, joinedIn } from '../access';
import { admit } from '../admit';
import { keepCompany } from '../company';
import { decline, expel, leave, openCall, ring, settle, showOut, stay } from '../course';

/** Calls in direct chats and groups, and the screens that friends show each other. */
export const calls: Family = (app, service) => {
  const { state, rooms } = service;

  function mine(c: Context) {
    const { me } = signedIn(c, service);
    return { me, open: callOf(service, c.req.param('id') ?? '', me) };
  }

  app.post('/calls', async (c) => {
    const { me } = signedIn(c, service);
    const { conversationId, video, ring: chosen } = await fields(c);
    const { chat } = chatOf(service, textOf(conversationId), me);
    if (chat.kind === 'nebula') refuse(400, 'People meet in voice nebulas here.');
    if (!canWrite(service, chat, me)) refuse(403, "You can only call people you're friends with.");
    // A chat that already has a call gets no second one: whoever calls again enters the running
    // call, and their choice of whom to ring is ignored.
    const running = callIn(service, chat);
    if (running) return admit(c, service, running);
    const others = [...chat.members.keys()].filter((id) => id !== me.id);
    // Without a list everybody else is rung. With one, only those of the others who are on it: if
    // A calls in a chat of A, B and C with [B, X], only B is rung. A list that matches nobody is
    // refused before any call is opened.
    const rung = Array.isArray(chosen) ? others.filter((id) => chosen.includes(id)) : others;
    if (rung.length === 0) refuse(409, 'There is nobody here to ring.');
    const open = openCall(service, chat, me, video === true);
    // Everybody in the chat stands in the call as away, the caller too, before `ring` turns the
    // chosen ones to ringing. Settling must wait until the caller has joined, because a call that
    // nobody has joined is ended.
    open.call.members = [me.id, ...others].map((userId) => ({ userId, state: 'away' }));
    ring(service, open, me, rung);
    return admit(c, service, open);
  });

  app.get('/calls/active', (c) => {
    const { me } = signedIn(c, service);
    // A voice nebula's call concerns only those who are in it now. Any other call is listed for
    // everybody in the chat, even after they declined or left, so that they can still come in.
    const concerning = [...state.calls.values()].filter(({ call, chat }) =>
      chat.kind === 'nebula' ? joinedIn(call).includes(me.id) : chat.members.has(me.id),
    );
    return c.json({ calls: concerning.map(({ call }) => ({ call })) });
  });

  for (const way of ['answer', 'join']) {
    app.post(`/calls/:id/${way}`, (c) => {
      const { me, open } = mine(c);
      if (!canWrite(service, open.chat, me)) refuse(403, "You can't join this call anymore.");
      return admit(c, service, open);
    });
  }

  // Each function's name is also the last part of its address. Declining counts only while
  // somebody rings, and staying does nothing unless a wait alone is running; the answer is the
  // same either way.
  for (const [way, act] of Object.entries({ leave, decline, stay })) {
    app.post(`/calls/:id/${way}`, (c) => {
      const { me, open } = mine(c);
      act(service, open, me);
      return done(c);
    });
  }

  app.post('/calls/:id/ring', async (c) => {
    const form = await fields(c);
    const { me, open } = joinedHere(c, service);
    ring(
      service,
      open,
      me,
      textsOf(form.userIds).filter((id) => open.chat.members.has(id)),
    );
    // Rings anew may end somebody's wait alone: with one person joined and one ringing, settling
    // clears `soloEndsAt`, and the pending timer then finds another value and lets the call live.
    settle(service, open);
    return done(c);
  });

  // Whoever is new comes into the group, too. A direct chat stays between two: its call moves into a new group.
  app.post('/calls/:id/add', async (c) => {
    const form = await fields(c);
    const { me, open } = joinedHere(c, service);
    if (open.chat.kind === 'nebula') refuse(400, 'People come into voice nebulas by themselves.');
    // Nobody takes somebody along into a group who isn't their friend any more.
    if (!canWrite(service, open.chat, me)) refuse(403, "You can't add people to this call anymore.");
    const asked = textsOf(form.userIds);
    const userIds = guests(
      service,
      me,
      asked.filter((id) => !open.chat.members.has(id)),
    );
    // Checked before anything changes, so a refused request leaves chat and call as they were.
    // Only newcomers are added to the size, as `userIds` holds nobody who is in the chat already.
    if (open.chat.members.size + userIds.length > GROUP_MAX) {
      refuse(400, `Groups can have at most ${GROUP_MAX} people.`);
    }
    if (userIds.length > 0) {
      // Keeps hold of the old chat, since `open.chat` may be replaced below and the line about the
      // move still has to be written in the direct chat.
      const from = open.chat;
      const names = peopleOf(service, userIds).map(({ displayName }) => displayName);
      if (from.kind === 'dm') {
        open.chat = newChat({ kind: 'group', createdBy: me.id }, [...from.members.keys(), ...userIds]);
        state.chats.set(open.chat.id, open.chat);
        open.call.conversationId = open.chat.id;
        note(service, from, me, { type: 'callAdd', userIds, names, movedTo: open.chat.id });
        note(service, open.chat, me, { type: 'created' });
      } else {
        for (const id of userIds) from.members.set(id, newMembership());
        note(service, from, me, { type: 'callAdd', userIds, names });
      }
      tellChats(service, open.chat.members.keys());
    }
    ring(service, open, me, asked);
    settle(service, open);
    return c.json({ conversation: conversationOf(service, open.chat, me), call: open.call });
  });

  // A closed window or an empty battery says no goodbye.
  rooms.onMissed((room, userId) => {
    // A call's media room bears the call's id, so a room of another sort finds no call here and is
    // passed over.
    const open = state.calls.get(room);
    const account = state.accounts.get(userId);
    if (open && account) leave(service, open, account);
  });
  // Nor can a device that was signed out.
  service.live.onEnded(({ id, userId }) => {
    const account = state.accounts.get(userId);
    // Goes through a copy, as showing somebody out can end a call and take it from the map. Only
    // the call held by the ended session is left; signing out another device of the same person
    // doesn't disturb it.
    for (const open of [...state.calls.values()]) {
      if (account && open.sessions.get(userId) === id) showOut(service, open, account);
    }
  });
  rooms.host((room, userId) => {
    const open = state.calls.get(room);
    return !!open && joinedIn(open.call).includes(userId);
  });

  keepCompany(service);

  // A nebula's gate may shut while somebody speaks there, and a screen is no longer shown.
  service.everySecond(() => {
    for (const host of state.accounts.values()) if (!host.broadcast) rooms.end(broadcastRoom(host));
    for (const open of state.calls.values()) {
      // `expel` puts a new array in place of `call.members`, so this loop goes on undisturbed over
      // the old one.
      for (const { userId } of open.call.members) {
        const person = state.accounts.get(userId);
        if (person && !open.chat.members.has(userId)) expel(service, open, person);
      }
    }
  });

  app.post('/broadcasts/:userId/watch', async (c) => {
    const { me } = signedIn(c, service);
    const host = state.accounts.get(c.req.param('userId'));
    // Strangers get the same answer as for a broadcast that is over, so they don't learn that one
    // is running.
    if (!host?.broadcast || !me.friends.has(host.id)) return refuse(404, 'The broadcast ended.');
    return c.json(await roomAccess(c, me, broadcastRoom(host), false));
  });
  rooms.host((room, userId) =>
    [...state.accounts.values()].some(
      (host) =>
        host.broadcast && room === broadcastRoom(host) && (host.id === userId || host.friends.has(userId)),
    ),
  );
};
