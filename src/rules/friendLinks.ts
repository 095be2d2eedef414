import { SITE_HOST, SITE_URL } from './hosts';
import { plural } from './text';

export const FRIEND_LINK_SLUG_MAX = 12;
export const FRIEND_LINK_RANDOM = 6;
export const FRIEND_LINK_DAILY_CAP = 50;

export const FRIEND_LINK_PITCH =
  "Send your invite link. You'll automatically be friends as soon as they join.";
export const FRIEND_LINK_DEAD = "This invite link doesn't work anymore. Ask your friend for a new one.";

const CODE = `[a-z0-9]{1,${FRIEND_LINK_SLUG_MAX}}-[A-Za-z0-9]{${FRIEND_LINK_RANDOM}}`;
export const FRIEND_LINK_PATTERN = new RegExp(`^${CODE}$`);
const IN_PATH = new RegExp(`(?<=^|/)i/(${CODE})(?=[/?#]|$)`);
const IN_QUERY = new RegExp(`(?<=[?&])friend=(${CODE})(?=[&#]|$)`);

/** The link as the screen shows it. */
export const friendLinkText = (code: string) => `${SITE_HOST}/i/${code}`;
export const friendLinkUrl = (code: string) => `${SITE_URL}/i/${code}`;
export const friendLinkShareMessage = (code: string) => `Join me on Quivel ${friendLinkUrl(code)}`;

export const friendLinkJoinedLine = (joined: number) =>
  joined > 0 ? `${plural(joined, 'friend')} joined from your link` : 'New link. Nobody has used it yet.';

/** The part of a new code that comes from its owner's name. */
export const friendLinkSlug = (name: string) =>
  name
    .toLowerCase()
    .replace(/[^a-z0-9]/g, '')
    .slice(0, FRIEND_LINK_SLUG_MAX) || 'quivel';

/** The code in a pasted link, or the pasted code itself. */
export function friendLinkCodeFrom(pasted: string) {
  const text = pasted.trim();
  const inLink = IN_PATH.exec(text)?.[1] ?? IN_QUERY.exec(text)?.[1];
  return inLink ?? (FRIEND_LINK_PATTERN.test(text) ? text : null);
}
