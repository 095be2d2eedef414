/** A page that wants to load in the player's view. Android calls every kind "other". */
export type PageLoad = { url: string; isTopFrame?: boolean; navigationType?: string };

/** Where the site's own player lives, without its cookies. */
const EMBEDS = 'https://www.youtube-nocookie.com';

const originOf = (url: string) => /^https?:\/\/[^/]+/.exec(url)?.[0];

/** Links of a video's page open in the phone's browser; everything else stays out. */
export function whereToLoad({ url, isTopFrame, navigationType }: PageLoad, player: string) {
  const isOurs = [originOf(player), EMBEDS].some((origin) => origin && url.startsWith(`${origin}/`));
  if (isOurs || isTopFrame === false) return 'here';
  const isTapped = !navigationType || navigationType === 'other' || navigationType === 'click';
  return isTapped && url.startsWith('https://') ? 'browser' : 'nowhere';
}
