import type { Context, Hono } from 'hono';
import { inState, joinedIn } from '../calls/access';
import { enter, leave } from '../calls/course';
import type { OpenCall } from '../calls/state';
import type { Account } from '../people/state';
import type { Service } from '../server/frame';
import { done, fields, refuse } from '../server/http';
import { broadcastRoom } from './rooms';

/** Lets tests direct people in media rooms, break their connections, and see who is left there. */
export function addRoomControls(app: Hono, service: Service, person: (name: unknown) => Account) {
  const { state, rooms } = service;

  app.get('/_controls/rooms', (c) => {
    const nameOf = (userId: string) => state.accounts.get(userId)?.username;
    const people = (room: string) =>
      rooms.peopleIn(room).map(({ userId, ...about }) => ({ username: nameOf(userId), ...about }));
    return c.json({ rooms: rooms.names().map((room) => ({ room, people: people(room) })) });
  });

  const isIn = (open: OpenCall, { id }: Account) => joinedIn(open.call).includes(id);

  /** The call with somebody; else the one that rings for this person, or the newest in a chat of theirs. */
  function callFor(account: Account, other: Account | null) {
    const calls = [...state.calls.values()].reverse().filter(({ chat }) => chat.members.has(account.id));
    const found = other
      ? calls.find((open) => isIn(open, other))
      : (calls.find(({ call }) => inState(call, 'ringing').includes(account.id)) ?? calls[0]);
    return found ?? refuse(404, `There is no call for ${account.username}.`);
  }

  /** Somebody recorded picks up or joins, does something else there, or leaves. */
  app.post('/_controls/caller', async (c) => {
    const { username, with: other, leaves, ...part } = await fields(c);
    const account = person(username);
    if (account.broadcast) {
      await rooms.play(broadcastRoom(account), account, part);
      return done(c);
    }
    const open = callFor(account, other ? person(other) : null);
    if (leaves) {
      leave(service, open, account);
      rooms.remove(open.call.id, account.id);
      return done(c);
    }
    if (!isIn(open, account)) enter(service, open, account);
    await rooms.play(open.call.id, account, part);
    return done(c);
  });

  const about = async (c: Context) => {
    const { username, ...more } = await fields(c);
    const { id } = person(username);
    const room = rooms.names().find((name) => rooms.peopleIn(name).some(({ userId }) => userId === id));
    return { id, room: room ?? refuse(404, `${username} is in no room.`), ...more } as {
      id: string;
      room: string;
      reason?: number;
      everybody?: boolean;
      forgotten?: boolean;
    };
  };

  /** The socket breaks, as with a lost network. Who is `forgotten` can't take the old connection up again. */
  app.post('/_controls/cut-room', async (c) => {
    const { id, room, forgotten } = await about(c);
    rooms.cut(room, id, forgotten);
    return done(c);
  });

  /** Throws somebody out, or everybody, for a reason of the protocol. */
  app.post('/_controls/end-room', async (c) => {
    const { id, room, reason, everybody } = await about(c);
    if (everybody) rooms.end(room, reason);
    else rooms.remove(room, id, reason);
    return done(c);
  });
}
