import { SITE_HOST } from './hosts';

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
