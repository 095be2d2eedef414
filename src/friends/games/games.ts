import { cx } from '@/core/api';
import type { GameEntry } from '@/core/constellationRecords';
import type { Audience } from '@/core/records';
import { useServer } from '@/core/serverData';
import { useStore } from '@/core/stores/store';
import { initialsOf, timeAgo, wordsOf } from '@/rules';
import { gameKey } from '@/rules/playedGames';
import { askMyGames, myGamesKey } from './myGames';

type Asked = { wanted?: boolean; as?: Audience };

/** My own with the hidden ones, or what somebody shows me of theirs. Of my own, others get what I ask for `as` them. */
export const useGames = (userId: string, isMe: boolean, { wanted = true, as }: Asked = {}) =>
  useServer<{ games: GameEntry[]; shared?: boolean }>(
    isMe && !as ? myGamesKey : ['games', userId, as],
    wanted ? (isMe && !as ? askMyGames : () => cx.gamesOf(userId, as)) : undefined,
    { anew: as !== undefined },
  );

/** The game that somebody plays right now. */
export const usePlayingNow = (userId: string) => useStore((s) => s.presence[userId]?.activity?.name ?? null);

/** Favourites first, then the most played. */
export const sortGames = (games: readonly GameEntry[]) =>
  [...games].sort((a, b) => Number(b.favorite) - Number(a.favorite) || b.seconds - a.seconds);

/** "59 m", "2 h" */
export function hoursShort(seconds: number) {
  const minutes = Math.floor(seconds / 60);
  return minutes < 60 ? `${Math.max(1, minutes)} m` : `${Math.round(seconds / 3600)} h`;
}

const DAY = 86_400_000;

type Played = Pick<GameEntry, 'key' | 'lastPlayedAt'>;

/** "playing now", "3 days ago", "Mar 5"; nothing for a game that was never played. */
export function lastPlayed({ key, lastPlayedAt }: Played, playingNow: string | null, now: number) {
  if (playingNow !== null && gameKey(playingNow) === key) return 'playing now';
  const at = Date.parse(lastPlayedAt ?? '');
  if (Number.isNaN(at)) return '';
  const days = (now - at) / DAY;
  return days >= 7 && days < 14 ? 'last week' : timeAgo(new Date(at).toISOString(), now).replace(/^on /, '');
}

/** "2 h · yesterday · Steam" */
export const gameLine = (game: GameEntry, playingNow: string | null, now: number) =>
  [hoursShort(game.seconds), lastPlayed(game, playingNow, now), game.steam && 'Steam']
    .filter(Boolean)
    .join(' · ');

/** The same for a screen reader, with the game's name. Mine tell their star, which others see as a heading. */
export const gameLabel = (game: GameEntry, playingNow: string | null, now: number, isMine = false) =>
  [
    game.name,
    isMine && game.favorite && 'starred',
    hoursShort(game.seconds),
    lastPlayed(game, playingNow, now),
  ]
    .filter(Boolean)
    .join(', ');

/** "SR" for "Sky-Runner 2", "CH" for "Chess" */
export function gameInitials(name: string) {
  const words = wordsOf(name.replace(/[^\p{L}\p{N}\s]/gu, ' '));
  const [first = ''] = words;
  return words.length === 1 ? [...first].slice(0, 2).join('').toUpperCase() : initialsOf(words.slice(0, 2));
}
