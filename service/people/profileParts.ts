import type { ActivityItem, BoardTile, ProfilePart, StoredTile } from '@/core/records';
import { cutText, isObject } from '@/rules';
import {
  BOARD_GAMES_MAX,
  BOARD_NOTE_MAX,
  BOARD_TAGS_MAX,
  BOARD_TILES_MAX,
  cleanInterestTag,
} from '@/rules/profiles';
import { badgeOf } from '../constellations/views';
import type { Service } from '../server/frame';
import { textOf, textsOf } from '../server/http';
import { DAY, stamp } from '../server/time';
import { boardGame, gameCalled } from './playedGames';
import type { Account } from './state';
import { presenceOf } from './views';

/** As whom somebody looks at a profile. */
type Viewer = 'me' | 'friend' | 'everyone';

export const viewerOf = (me: Account, owner: Account): Viewer =>
  owner === me ? 'me' : owner.friends.has(me.id) ? 'friend' : 'everyone';

export const sees = (part: ProfilePart, viewer: Viewer) =>
  viewer === 'me' || part === 'everyone' || (part === 'friends' && viewer === 'friend');

/** A board as it may be kept: what isn't a tile is left out. */
export const cleanBoard = (tiles: unknown[]): StoredTile[] =>
  tiles.flatMap((tile) => (isObject(tile) ? (cleanTile(tile) ?? []) : [])).slice(0, BOARD_TILES_MAX);

function cleanTile(tile: Record<string, unknown>): StoredTile | null {
  switch (tile.kind) {
    case 'games': {
      const games = (Array.isArray(tile.games) ? tile.games : []).flatMap(
        (game) => boardGame(textOf(isObject(game) && game.name)) ?? [],
      );
      return games.length > 0 ? { kind: 'games', games: games.slice(0, BOARD_GAMES_MAX) } : null;
    }
    case 'constellation':
      return { kind: 'constellation', constellationId: textOf(tile.constellationId) };
    case 'note': {
      const text = cutText(textOf(tile.text).trim(), BOARD_NOTE_MAX);
      return text ? { kind: 'note', text } : null;
    }
    case 'into': {
      const tags = textsOf(tile.tags).map(cleanInterestTag).filter(Boolean);
      return tags.length > 0 ? { kind: 'into', tags: tags.slice(0, BOARD_TAGS_MAX) } : null;
    }
    case 'playing':
      return { kind: 'playing' };
    default:
      return null;
  }
}

/** A tile with what stands on it today; none where nothing would. */
export function shownTile(service: Service, tile: StoredTile, owner: Account, me: Account): BoardTile[] {
  switch (tile.kind) {
    case 'constellation': {
      const cx = service.state.constellations.get(tile.constellationId);
      if (!cx?.members.has(owner.id)) return [];
      const { visibility, members } = cx;
      const about = { ...badgeOf(cx), memberCount: members.size, visibility, joined: members.has(me.id) };
      return [{ kind: 'constellation', constellation: about }];
    }
    case 'games': {
      const secondsOf = (key: string) => owner.games.find((game) => game.key === key)?.seconds;
      return [{ ...tile, games: tile.games.map((game) => ({ ...game, seconds: secondsOf(game.key) })) }];
    }
    case 'playing': {
      const game = presenceOf(service, owner).activity?.name;
      return [{ kind: 'playing', ...(game && { game, cover: gameCalled(game)?.cover ?? undefined }) }];
    }
    default:
      return [tile];
  }
}

const NEW_GAME_SECONDS = 5 * 3600;

/** What somebody played and joined in the last month, newest first. */
export function activityOf(service: Service, owner: Account, me: Account): ActivityItem[] {
  const since = stamp(Date.now() - 30 * DAY);
  const games = owner.games
    .filter(({ hidden }) => !hidden)
    .map(
      ({ name, cover, seconds, lastPlayedAt }): ActivityItem => ({
        kind: seconds < NEW_GAME_SECONDS ? 'started' : 'played',
        at: lastPlayedAt ?? '',
        game: name,
        cover: cover ?? undefined,
        seconds,
      }),
    );
  // Nobody learns here of a constellation that they couldn't find.
  const joined = owner.constellations.flatMap((id): ActivityItem[] => {
    const cx = service.state.constellations.get(id);
    const place = cx?.members.get(owner.id);
    if (!cx || !place || (cx.visibility === 'invite' && !cx.members.has(me.id))) return [];
    return [{ kind: 'joined', at: place.joinedAt, constellation: badgeOf(cx) }];
  });
  return [...games, ...joined].filter(({ at }) => at > since).sort((a, b) => (a.at < b.at ? 1 : -1));
}
