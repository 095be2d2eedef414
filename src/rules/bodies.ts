import { startedGame } from './games';
import { isGifFallback } from './gifs';
import { plainFormatted } from './markup';
import { unturned } from './text';

const POLL = '📊 Poll: ';

/** A message's text as previews show it. */
export function shortBody(body: string) {
  if (isGifFallback(body)) return 'GIF';
  if (body.startsWith(POLL)) return body.split('\n', 1)[0] ?? '';
  return startedGame(body) ?? unturned(plainFormatted(body));
}

/** What stands for a message that is gone. */
export const goneText = ({ lantern }: { lantern?: boolean | null }) =>
  lantern ? 'A lantern message faded away' : 'Message deleted';
