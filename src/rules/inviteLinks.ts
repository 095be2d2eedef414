import { SITE_HOST } from './hosts';
import { escapeRe, plural } from './text';

/** The short link that invites to a constellation, as the screen shows it. */
export const constellationLink = (code: string) => `${SITE_HOST}/c/${code}`;

/** The code in a pasted invite link, or the pasted code itself. */
export function inviteCodeFrom(pasted: string) {
  const text = pasted.trim();
  if (/^[A-Za-z0-9]{6,16}$/.test(text)) return text;
  // A link counts only in the last line. The line break stays, since only a link may start the text.
  const lastLine = text.slice(Math.max(text.lastIndexOf('\n'), 0));
  return /(?<=^|\/)c\/([A-Za-z0-9]{6,16})(?=[/?#]|$)/.exec(lastLine)?.[1] ?? null;
}

const LINK = new RegExp(
  `(?<=^|[\\s(])(?:https?://)?(?:www\\.)?${escapeRe(SITE_HOST)}/c/([A-Za-z0-9]{6,16})\\b`,
);

/** The code of the first invite link in a text. */
export const inviteCodeIn = (text: string) => LINK.exec(text)?.[1] ?? null;

const HOUR = 3_600_000;

/** "expires in 2 days"; nothing for an invite without an end. */
export function expiryOf(expiresAt: string | null, now: number) {
  if (expiresAt === null) return null;
  const left = Date.parse(expiresAt) - now;
  if (left <= 0) return 'expired';
  const days = Math.floor(left / (24 * HOUR));
  return `expires in ${days > 0 ? plural(days, 'day') : plural(Math.max(1, Math.floor(left / HOUR)), 'hour')}`;
}
