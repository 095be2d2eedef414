import { isGifFallback } from './gifs';
import { plainFormatted } from './markup';

const POLL = '📊 Poll: ';
const GAME = '🎲 started ';
const GAME_ENDING = ' — play it in the newest Quivel';

/** A message's text as previews show it. */
export function shortBody(body: string) {
  if (isGifFallback(body)) return 'GIF';
  if (body.startsWith(POLL)) return body.split('\n', 1)[0] ?? '';
  if (body.startsWith(GAME)) return body.endsWith(GAME_ENDING) ? body.slice(0, -GAME_ENDING.length) : body;
  return plainFormatted(body);
}
