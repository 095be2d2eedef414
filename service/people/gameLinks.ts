/*
 * Ties a player on a game server to an account here. The server's side asks for a join and shows
 * its code, the person types that code, sees a preview and links, and the server can then let the
 * player in and read their roles. The join passes through all of it: its userId is empty until
 * somebody links, and from then on it says whose it is. Links themselves live on the account.
 */
import type { GameLinkPreview } from '@/core/records';
import { rolesOf } from '../constellations/access';
import type { Service } from '../server/frame';
import { refuse } from '../server/http';
import { newId } from '../server/ids';
import { stamp } from '../server/time';
import { isRight, newCode } from './guessing';
import type { Account, GameJoin } from './state';

/** Game servers that let people in by their account here. Each belongs to a constellation. */
export const GAME_SERVERS: (Pick<GameLinkPreview, 'game' | 'serverName'> & { constellation: string })[] = [
  { game: 'fivem', serverName: 'Harbour Nights', constellation: 'Paper Lanterns Guild' },
  { game: 'redm', serverName: 'Long Grass County', constellation: 'Lantern Street' },
  { game: 'minecraft', serverName: 'Crumb Island', constellation: 'Sourdough Society' },
];

const serverCalled = (name: string) => GAME_SERVERS.find(({ serverName }) => serverName === name);

/**
 * Servers name their constellation by its name, so this gives undefined for an unknown server and
 * when no constellation is called that.
 */
function constellationOf({ state }: Service, serverName: string) {
  const wanted = serverCalled(serverName)?.constellation;
  return [...state.constellations.values()].find(({ name }) => name === wanted);
}

/** A player stands before a server's door, and gets a code to type here. */
export function askIn({ state, settings }: Service, serverName: string, playerName: string): GameJoin {
  const join: GameJoin = {
    id: newId(),
    code: newCode(),
    serverName,
    playerName,
    endsAt: Date.now() + settings.codeMs,
  };
  state.gameJoins.set(join.id, join);
  return join;
}

/** Who waits with a code. After some wrong ones no more are looked at for a while. */
export function joinWith(service: Service, me: Account, code: unknown): GameJoin {
  let found: GameJoin | undefined;
  // The result is taken from found, not from isRight, whose part is to count the tries and to
  // refuse before looking once there were too many.
  isRight(service, `game code ${me.id}`, () => {
    // A join that somebody has linked already is passed over, so its code can't be used twice.
    found = [...service.state.gameJoins.values()].find((join) => join.code === code && !join.userId);
    return !!found;
  });
  if (!found) return refuse(400, "That code isn't right. Check what the game is showing you.");
  // Checked after the search, so a right code that came too late gets its own answer and isn't
  // counted as wrong.
  if (found.endsAt < Date.now()) return refuse(410, 'That code has run out. Get a new one in the game.');
  return found;
}

export function previewOf(service: Service, me: Account, { serverName, playerName }: GameJoin) {
  const server = serverCalled(serverName) ?? refuse(404, 'That game server is gone.');
  // A link to replace is one to the same server under another player name: linked as Ada and
  // asking as Bo gives Ada, while asking as Ada again gives null.
  const held = me.gameLinks.find((link) => link.serverName === serverName);
  return {
    game: server.game,
    serverName,
    playerName,
    constellationName: server.constellation,
    replaces: held && held.playerName !== playerName ? held.playerName : null,
    member: constellationOf(service, serverName)?.members.has(me.id) ?? false,
  } satisfies GameLinkPreview;
}

/**
 * Builds the preview afresh instead of relying on what the person saw, since they may have left
 * the constellation meanwhile.
 */
export function linkPlayer(service: Service, me: Account, join: GameJoin) {
  const { serverName, playerName, constellationName, member } = previewOf(service, me, join);
  if (!member) refuse(403, `Join ${constellationName} on Quivel first.`);
  join.userId = me.id;
  // There is one link per server, so the new one takes the old one's place. It counts as unused
  // until the player first enters.
  const others = me.gameLinks.filter((link) => link.serverName !== serverName);
  me.gameLinks = [...others, { id: newId(), serverName, playerName, lastUsedAt: null }];
}

/** Lets in whoever has been linked. */
export function enterGame({ state }: Service, { userId, serverName }: GameJoin): Account | undefined {
  // Nobody comes back while the join is unclaimed, or once the account no longer holds a link to
  // that server.
  const player = state.accounts.get(userId ?? '');
  const link = player?.gameLinks.find((one) => one.serverName === serverName);
  if (!link) return undefined;
  link.lastUsedAt = stamp();
  return player;
}

/** The names of the roles that a server sees. */
export function rolesThere(service: Service, me: Account, serverName: string): string[] {
  const cx = constellationOf(service, serverName);
  if (!cx?.members.has(me.id)) return [];
  // Everybody's plain member role is dropped. The flatMap keeps each name whole, because it
  // flattens arrays and not strings.
  return rolesOf(cx, me.id).flatMap(({ kind, name }) => (kind === 'member' ? [] : name));
}
