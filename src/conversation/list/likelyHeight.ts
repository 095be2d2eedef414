import type { Message } from '@/core/records';
import { cardsOf } from '@/messages/cardKinds';

type Row = { message: Message; day: string | null };

/** One short line with what stands around it. */
const LEAST = 44;
const LINE = 22;
const DAY = 38;
const CARD = 160;
const LETTER = 8;

/** Those that a phone has room for. */
const IN_SIGHT = 10;

/**
 * How high a message probably is, judged by the newest ones: so many does a list draw before it knows. One that guesses
 * low draws some that nobody sees, and one that guesses high needs several rounds until it's full.
 */
export function likelyHeight(
  rows: readonly Row[],
  width = 390,
  hasCard: (message: Message) => boolean = () => false,
): number {
  // The first one came beneath another screen, and isn't drawn yet.
  if (rows.length === 0) return LEAST;
  const newest = rows.slice(-IN_SIGHT);
  const heightOf = ({ message, day }: Row) =>
    LEAST +
    Math.floor((message.body.length * LETTER) / (0.7 * width)) * LINE +
    (day ? DAY : 0) +
    cardsOf(message, 'above', 'instead', 'below', 'alone', 'under').length * CARD +
    (hasCard(message) ? CARD : 0);
  const sum = newest.reduce((all, row) => all + heightOf(row), 0);
  return Math.max(LEAST, Math.floor((0.9 * sum) / newest.length));
}
