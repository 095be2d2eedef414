/*
 * Decides what of a profile a given viewer gets, and which boards may be stored. It first settles
 * as whom somebody looks, then holds each part against the owner's privacy settings. The games and
 * constellations that passed go along as one Sight, so the board and the activity can't show more
 * than the viewer may learn of. Boards are cleaned when kept and filled with current facts when
 * shown.
 */
import type { GameEntry } from '@/core/constellationRecords';
import type { ActivityItem, BoardTile, ProfilePart, StoredTile } from '@/core/records';
import { cutText, isObject, isOneOf } from '@/rules';
import {
  BOARD_GAMES_MAX,
  BOARD_NOTE_MAX,
  BOARD_TAGS_MAX,
  BOARD_TILES_MAX,
  cleanInterestTag,
} from '@/rules/profiles';
import { canReach } from '../constellations/access';
import type { Constellation } from '../constellations/state';
import { badgeOf, mutualConstellations } from '../constellations/views';
import type { Service } from '../server/frame';
import { textOf, textsOf } from '../server/http';
import { DAY, stamp } from '../server/time';
import { boardGame, gameCalled } from './playedGames';
import type { Account } from './state';
import { presenceOf } from './views';

const AUDIENCES = ['friend', 'everyone'] as const;

/** As whom somebody looks at a profile. Those whom its owner blocked, and all once it's deleted, find nobody. */
function viewerOf(me: Account, owner: Account) {
  // The order matters: owners see themselves even when their account is to be deleted, and a block
  // counts before friendship is looked at.
  if (owner === me) return 'me';
  if (owner.deleteAfter || owner.blocked.has(me.id)) return 'nobody';
  return owner.friends.has(me.id) ? 'friend' : 'everyone';
}

const mutualFriends = (a: Account, b: Account) => [...a.friends].filter((id) => b.friends.has(id));

/** Which of an owner's games and constellations a viewer may learn of. */
type Sight = { me: Account; games: GameEntry[]; finds: (cx: Constellation) => boolean };

/**
 * What a profile holds for one viewer: whatever shows any part of it asks here. Owners may look `as` others do. What is
 * null isn't for this viewer.
 */
export function profileFor(service: Service, me: Account, owner: Account, as?: string) {
  // Only owners can try another view, and an unknown `as` is ignored, so they then see their
  // profile as themselves.
  const isTried = owner === me && isOneOf(AUDIENCES, as);
  const viewer = isTried ? as : viewerOf(me, owner);
  // Owners see every part, whatever its setting. A part for everyone includes friends but not
  // nobody, and a setting that is neither everyone nor friends leaves it to the owner.
  const sees = (part: ProfilePart) =>
    viewer === 'me' ||
    (part === 'everyone' && viewer !== 'nobody') ||
    (part === 'friends' && viewer === 'friend');
  const seesGames = sees(owner.gamesVisibility);
  // Hidden games are left out for the owner, too, as this is the profile and not their list of
  // games.
  const games = seesGames ? owner.games.filter(({ hidden }) => !hidden) : [];
  // While owners try a view, canReach would answer for them and not for a stranger, so what is
  // open by invite alone is left out instead.
  const finds = (cx: Constellation) => (isTried ? cx.visibility !== 'invite' : canReach(cx, me));
  const sight = { me, games, finds };
  const { board, activity, mutuals } = owner.privacy;
  return {
    viewer,
    games: seesGames ? games : null,
    steamUrl: seesGames ? owner.steamUrl : null,
    board: sees(board) ? owner.board.flatMap((tile) => shownTile(service, tile, owner, sight)) : [],
    activity: sees(activity) ? activityOf(service, owner, sight) : null,
    mutuals:
      owner !== me && sees(mutuals)
        ? { friends: mutualFriends(me, owner), constellations: mutualConstellations(service, me, owner) }
        : null,
  };
}

/** A board as it may be kept: what isn't a tile is left out. */
export const cleanBoard = (tiles: unknown[]): StoredTile[] =>
  tiles.flatMap((tile) => (isObject(tile) ? (cleanTile(tile) ?? []) : [])).slice(0, BOARD_TILES_MAX);

/**
 * Builds a new tile from the fields it knows, so anything else that was sent along isn't stored.
 * Null means there is nothing to keep.
 */
function cleanTile(tile: Record<string, unknown>): StoredTile | null {
  switch (tile.kind) {
    case 'games': {
      // Unusable entries go before the list is cut to its maximum, so they don't take the place of
      // good ones.
      const games = (Array.isArray(tile.games) ? tile.games : []).flatMap(
        (game) => boardGame(textOf(isObject(game) && game.name)) ?? [],
      );
      return games.length > 0 ? { kind: 'games', games: games.slice(0, BOARD_GAMES_MAX) } : null;
    }
    case 'constellation':
      // The id isn't checked here: whether the constellation exists and may be shown is settled at
      // each look, as both can change.
      return { kind: 'constellation', constellationId: textOf(tile.constellationId) };
    case 'note': {
      // Trimmed before it's cut, so outer spaces don't use up the length, and a blank note is no
      // tile.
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
function shownTile(
  service: Service,
  tile: StoredTile,
  owner: Account,
  { me, games, finds }: Sight,
): BoardTile[] {
  switch (tile.kind) {
    case 'constellation': {
      const cx = service.state.constellations.get(tile.constellationId);
      // The tile shows only while the owner is still a member and the viewer may find the
      // constellation; the stored tile stays untouched.
      if (!cx?.members.has(owner.id) || !finds(cx)) return [];
      const { visibility, members } = cx;
      const about = { ...badgeOf(cx), memberCount: members.size, visibility, joined: members.has(me.id) };
      return [{ kind: 'constellation', constellation: about }];
    }
    case 'games': {
      // Time is looked up among the games this viewer may see. A hidden one stays on the board
      // that its owner made, but with no seconds.
      const secondsOf = (key: string) => games.find((game) => game.key === key)?.seconds;
      return [{ ...tile, games: tile.games.map((game) => ({ ...game, seconds: secondsOf(game.key) })) }];
    }
    case 'playing': {
      // With no activity the tile still appears, just without a game. A game outside the list has
      // no cover.
      const game = presenceOf(service, owner).activity?.name;
      return [{ kind: 'playing', ...(game && { game, cover: gameCalled(game)?.cover ?? undefined }) }];
    }
    default:
      return [tile];
  }
}

/**
 * Below five hours, or 18000 seconds, a game counts as started; from exactly that on it counts as
 * played.
 */
const NEW_GAME_SECONDS = 5 * 3600;

/** What somebody played and joined in the last month, newest first. */
function activityOf({ state }: Service, owner: Account, { games, finds }: Sight): ActivityItem[] {
  // Dates are compared as text here and in the sort below, which works as long as all of them have
  // the form that stamp gives.
  const since = stamp(Date.now() - 30 * DAY);
  const played = games.map(
    ({ name, cover, seconds, lastPlayedAt }): ActivityItem => ({
      kind: seconds < NEW_GAME_SECONDS ? 'started' : 'played',
      at: lastPlayedAt ?? '',
      game: name,
      cover: cover ?? undefined,
      seconds,
    }),
  );
  // Joining shows only while the owner is still a member and the viewer may find the place, so
  // leaving a constellation takes its entry away.
  const joined = owner.constellations.flatMap((id): ActivityItem[] => {
    const cx = state.constellations.get(id);
    const place = cx?.members.get(owner.id);
    if (!cx || !place || !finds(cx)) return [];
    return [{ kind: 'joined', at: place.joinedAt, constellation: badgeOf(cx) }];
  });
  return [...played, ...joined].filter(({ at }) => at > since).sort((a, b) => (a.at < b.at ? 1 : -1));
}
