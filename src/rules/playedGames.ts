import { cutText, foldSpace, initialsOf, plural, textNumber, wordsOf } from './text';

/** "25 min", "1 h 5 min", "12 h" */
export function playingFor(since: string, now: number) {
  const minutes = Math.max(Math.floor((now - Date.parse(since)) / 60_000) || 1, 1);
  if (minutes < 60) return `${minutes} min`;
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  return rest && hours < 10 ? `${hours} h ${rest} min` : `${hours} h`;
}

/** What a game without a cover shows. */
export function gameInitials(name: string) {
  const words = wordsOf(name.replaceAll(':', ' '));
  const [first = ''] = words;
  return words.length === 1 ? cutText(first, 3).toUpperCase() : initialsOf(words.slice(0, 3));
}

const GAME_TILE_COLORS = [
  '#1d4fa0',
  '#e0193a',
  '#2e9e5b',
  '#7457e6',
  '#d4448c',
  '#127a85',
  '#b8430a',
] as const;

/** What lies behind those letters. */
export const gameTileColor = (name: string) =>
  GAME_TILE_COLORS[textNumber(name.toLowerCase()) % GAME_TILE_COLORS.length] ?? GAME_TILE_COLORS[0];

/** What the server knows a game by. It makes its keys the same way, so even an emoji is cut in half. */
export const gameKey = (name: string) =>
  foldSpace(name.normalize('NFKC').replace(/[™®©]/g, '').toLowerCase()).slice(0, 120);

/** "25 minutes", "1.5 hours", "12 hours" */
export function playtimeLabel(seconds: number) {
  const minutes = Math.floor(seconds / 60);
  if (minutes < 1) return 'Under a minute';
  if (minutes < 60) return plural(minutes, 'minute');
  const hours = Math.round(seconds / 360) / 10;
  return plural(hours < 10 ? hours : Math.round(hours), 'hour');
}
