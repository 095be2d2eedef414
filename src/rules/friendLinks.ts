import { SITE_HOST, SITE_URL } from './hosts';
import { plural } from './text';

export const FRIEND_LINK_SLUG_MAX = 12;
export const FRIEND_LINK_RANDOM = 6;

export const FRIEND_LINK_PITCH =
  "Send your invite link. You'll automatically be friends as soon as they join.";
export const FRIEND_LINK_DEAD = "This invite link doesn't work anymore. Ask your friend for a new one.";

export const FRIEND_LINK_CODE = `[a-z0-9]{1,${FRIEND_LINK_SLUG_MAX}}-[A-Za-z0-9]{${FRIEND_LINK_RANDOM}}`;
export const FRIEND_LINK_PATTERN = new RegExp(`^${FRIEND_LINK_CODE}$`);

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
