import { cutText, foldSpace, smallLetters } from '@/rules';

const BEFORE = 36;
const AFTER = 70;
const WITHOUT = 120;

type Excerpt = { before: string; match: string; after: string };

/** The part of a message around what was looked for, or its start. */
export function excerptOf(body: string, query: string): Excerpt {
  const text = body.replace(/\s+/g, ' ');
  const wanted = foldSpace(query);
  const at = smallLetters(text).indexOf(smallLetters(wanted));
  if (at < 0 || !wanted) return { before: cutText(text, WITHOUT), match: '', after: '' };
  const end = at + wanted.length;
  const start = Math.max(0, at - BEFORE);
  const rest = text.slice(end);
  return {
    // No cut leaves half an emoji.
    before: (start > 0 ? '…' : '') + text.slice(start, at).replace(/^[\uDC00-\uDFFF]/, ''),
    match: text.slice(at, end),
    after: rest.length > AFTER ? `${cutText(rest, AFTER)}…` : rest,
  };
}
