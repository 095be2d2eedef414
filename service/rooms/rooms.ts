import type { Server } from 'node:http';
import type { Socket } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Account } from '../people/state';
import type { Settings } from '../server/settings';
import { readPass } from './access';
import type { Part } from './recorded';
import type { Room } from './room';

/** The media rooms, where people in a call hear and see each other. */
export type Rooms = ReturnType<typeof startRooms>;

/** Whether somebody may be in a room. */
type Host = (room: string, userId: string) => boolean;

/** Whether somebody who is about to come in gets an answer at all. */
type Knock = (room: string, userId: string) => Promise<boolean>;

/** Where clients knock. */
export const DOOR = '/rtc/v1';

const REFUSED = 'HTTP/1.1 401 Unauthorized\r\nContent-Length: 0\r\nConnection: close\r\n\r\n';

/** Where somebody's friends watch their screen. */
export const broadcastRoom = ({ id }: Pick<Account, 'id'>) => `broadcast ${id}`;

/** What moves sound and pictures is big, so it's loaded for the first visitor, or by `prepare`. */
const media = () => require('./media') as typeof import('./media');

/** Who loses the network, or whose battery is empty, closes nothing. */
function endOnceSilent(socket: WebSocket, ms: number) {
  let timer = setTimeout(() => socket.terminate(), ms);
  socket.on('message', () => {
    clearTimeout(timer);
    timer = setTimeout(() => socket.terminate(), ms);
  });
  socket.on('close', () => clearTimeout(timer));
}

export function startRooms(server: Server, settings: Settings) {
  const rooms = new Map<string, Room>();
  const sockets = new WebSocketServer({ noServer: true });
  const hosts: Host[] = [];
  let knock: Knock = async () => true;
  let isHushed: Host = () => false;
  let tellSharing: (room: string) => void = () => {};
  const missed: ((room: string, userId: string) => void)[] = [];
  const timers = new Map<string, ReturnType<typeof setTimeout>>();

  const isWelcome = (room: string, userId: string) => hosts.some((knows) => knows(room, userId));
  const isThere = (name: string, userId: string) => !!rooms.get(name)?.members.get(userId)?.isReached;

  /** Not everybody who leaves says so, and whoever lost the network comes back. */
  function waitFor(name: string, userId: string) {
    const visit = `${name} ${userId}`;
    clearTimeout(timers.get(visit));
    const timer = setTimeout(() => {
      timers.delete(visit);
      if (isThere(name, userId)) return;
      rooms.get(name)?.remove(userId);
      for (const listener of missed) listener(name, userId);
    }, settings.lostCallMs);
    timers.set(visit, timer);
  }

  function openRoom(name: string) {
    const { Room } = media();
    const room =
      rooms.get(name) ??
      new Room(name, {
        onAway: (userId) => waitFor(name, userId),
        onSharing: () => tellSharing(name),
        isHushed: (userId) => isHushed(name, userId),
        onEmpty: () => rooms.delete(name),
      });
    rooms.set(name, room);
    return room;
  }

  server.on('upgrade', async (request, socket: Socket, head) => {
    if (!request.url?.startsWith(`${DOOR}?`)) return;
    const searchParams = new URLSearchParams(request.url.slice(DOOR.length));
    socket.on('error', () => socket.destroy());
    const pass = await readPass(searchParams.get('access_token'));
    const isAnswered = pass && (await knock(pass.room, pass.identity));
    if (!isAnswered || !isWelcome(pass.room, pass.identity)) return socket.end(REFUSED);
    sockets.handleUpgrade(request, socket, head, (opened) => {
      endOnceSilent(opened, settings.silentMs);
      media().receive(openRoom(pass.room), pass, opened, searchParams.get('join_request') ?? '');
    });
  });

  return {
    /** Somebody may come in now. Who can't reach the room may be unable to say that they give up, too. */
    expect: waitFor,
    /** Loads what rooms need before anybody knocks: on a busy machine a client would give up meanwhile. */
    prepare: () => void media(),
    async opensFor(token: string | undefined) {
      const pass = await readPass(token);
      return !!pass && isWelcome(pass.room, pass.identity);
    },
    isVisited: (name: string) =>
      [...(rooms.get(name)?.members.values() ?? [])].some((one) => !one.isRecorded),
    /** Somebody who needs no client comes into a room, or does something else there. */
    async play(name: string, person: Pick<Account, 'id' | 'username' | 'displayName'>, part: Part) {
      const { Recorded, filmsOf } = media();
      const films = await filmsOf(person.username);
      if (!isWelcome(name, person.id)) return;
      const room = openRoom(name);
      const known = room.members.get(person.id);
      (known instanceof Recorded ? known : new Recorded(room, person, films)).act(part);
    },
    remove: (name: string, userId: string, reason?: number) => rooms.get(name)?.remove(userId, reason),
    /** Says who may come in. A room that no host knows is closed. */
    host: (knows: Host) => hosts.push(knows),
    /** Says whose sound a room keeps to itself. */
    hush(knows: Host) {
      isHushed = knows;
    },
    /** Who shows their screen in a room. */
    sharing: (name: string) => rooms.get(name)?.sharing ?? [],
    /** Others than before show their screens in a room. */
    onSharing(listener: typeof tellSharing) {
      tellSharing = listener;
    },
    /** Somebody hasn't been in a room for so long that they have left. */
    onMissed: (listener: (room: string, userId: string) => void) => missed.push(listener),
    end: (name: string, reason?: number) => rooms.get(name)?.end(reason),
    cut: (name: string, userId: string, forgotten?: boolean) => rooms.get(name)?.cut(userId, forgotten),
    names: () => [...rooms.keys()],
    peopleIn: (name: string) => rooms.get(name)?.people() ?? [],
    onKnock(listener: Knock) {
      knock = listener;
    },
    close() {
      for (const room of [...rooms.values()]) room.end();
      for (const timer of timers.values()) clearTimeout(timer);
      for (const socket of sockets.clients) socket.terminate();
    },
  };
}
