import { CFX_HOST } from './hosts';
import { cutText, escapeRe, foldSpace } from './text';

const JOIN_LINK = new RegExp(
  `(?<=^|[\\s(<])(?:https?://)?${escapeRe(CFX_HOST)}/join/([a-z0-9]{4,12})(?=$|[\\s)>.,!?])`,
  'i',
);

/** The code of the first link in a text that joins a FiveM or RedM server. */
export const cfxJoinCodeIn = (text: string) => JOIN_LINK.exec(text)?.[1]?.toLowerCase() ?? null;

export const cfxJoinPage = (code: string) => `https://${CFX_HOST}/join/${code}`;

/** Opens the game itself at the server; `scheme` names the game. */
export const cfxConnectUrl = (code: string, scheme: string) => `${scheme}://connect/${CFX_HOST}/join/${code}`;

const INVISIBLE = /[\p{Cc}\u200b-\u200f\u202a-\u202e\u2060-\u2069\ufeff]/gu;

/** A server's name without the game's color (^1) and format (~b~) codes. */
export const cleanCfxName = (name: string) =>
  cutText(
    foldSpace(
      name
        .replace(/\^\d/g, '')
        .replace(/~[a-z]~/gi, '')
        .replace(INVISIBLE, ''),
    ),
    80,
  );
