/*
 * Keeps one's own games and their visibility as one answer of the server, and changes them. Each
 * change shows at once, laid over that answer through the shared place, and a refusal is told in
 * an overlay. Changes to a game then store the list that the server sends back.
 */
import { cx } from '@/core/api';
import type { GameEntry } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import type { ApiResult } from '@/core/http';
import { answerPlace, putAnswer, useServer } from '@/core/serverData';
import { askAfterChanges, change, removing, withUnsaved } from '@/core/unsaved';
import type { MyGamesVisibility } from '@/rules/constellations';
import { confirm, inform } from '@/ui/overlays';

type MyGames = { games: GameEntry[]; visibility: MyGamesVisibility };

export const myGamesKey = ['games', 'me'];

const place = answerPlace<MyGames>(myGamesKey);

/**
 * Changes that are still unsaved are laid over the fresh answer, or asking again would briefly
 * show the old values. A failure is passed on as it is.
 */
export async function askMyGames(): Promise<ApiResult<MyGames>> {
  const result = await askAfterChanges(cx.myGames);
  return result.ok ? { ok: true, data: withUnsaved(place, result.data) } : result;
}

export const useMyGames = () => useServer(myGamesKey, askMyGames);

/** The server answers with all of them. */
const putGames = (games: GameEntry[]) =>
  putAnswer<MyGames>(myGamesKey, (held) => held && { ...held, ...withUnsaved(place, { games }) });

export async function changeVisibility(visibility: MyGamesVisibility): Promise<void> {
  haptic.select();
  const result = await change(place, { visibility }, () => cx.setGamesVisibility(visibility));
  if (!result.ok) await inform("Couldn't change that", result.message);
}

export async function changeGame(
  { key }: GameEntry,
  fields: Partial<Pick<GameEntry, 'favorite' | 'hidden'>>,
) {
  haptic.light();
  // A function of the held list, not a finished list, so that it can also be laid over a newer
  // one.
  const games = (held: GameEntry[]) => held.map((game) => (game.key === key ? { ...game, ...fields } : game));
  const result = await change(place, { games }, () => cx.setGame(key, fields));
  if (result.ok) await putGames(result.data.games);
  else await inform("Couldn't change that", result.message);
}

export async function removeGame({ key, name }: GameEntry): Promise<void> {
  const agreed = await confirm({
    title: `Remove ${name}?`,
    message: 'Its playtime is forgotten. If you play it again, it starts from zero.',
    confirmLabel: 'Remove',
    danger: true,
  });
  if (!agreed) return;
  const games = (held: GameEntry[]) => held.filter((game) => game.key !== key);
  // It can succeed without data. Then there is no list to store, and the result is left at that.
  const result = await change(
    place,
    { games },
    removing(() => cx.removeGame(key)),
  );
  if (!result.ok) await inform("Couldn't remove it", result.message);
  else if (result.data) await putGames(result.data.games);
}
