import { CFX_HOST } from './hosts';
import { escapeRe } from './text';

const JOIN_LINK = new RegExp(
  `(?<=^|[\\s(<])(?:https?://)?${escapeRe(CFX_HOST)}/join/([a-z0-9]{4,12})(?=$|[\\s)>.,!?])`,
  'i',
);

/** The code of the first link in a text that joins a FiveM or RedM server. */
export const cfxJoinCodeIn = (text: string) => JOIN_LINK.exec(text)?.[1]?.toLowerCase() ?? null;

export const cfxJoinPage = (code: string) => `https://${CFX_HOST}/join/${code}`;
