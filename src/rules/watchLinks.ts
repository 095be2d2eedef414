/*
 * Turns pasted text into the site and video id that it names, and checks ids that arrive by other
 * ways. A link is split into host, path parts, query and hash; VIDEO_HOSTS gives the host's form,
 * and the form decides where the id stands. YouTube is tried first, also as a bare id, then the
 * other sites. Whatever is picked out is a mere candidate until it matches its site's pattern, so
 * the pickers may return half-formed ids.
 */
import { VIDEO_HOSTS } from './hosts';
import { isOneOf } from './text';

/**
 * The site type comes from this list and both records are keyed by it, so a new site doesn't
 * compile until it has a name and an id pattern.
 */
export const WATCH_SITES = ['youtube', 'twitch', 'vimeo', 'dailymotion', 'kick'] as const;
export type WatchSite = (typeof WATCH_SITES)[number];

export const WATCH_SITE_NAMES: Record<WatchSite, string> = {
  youtube: 'YouTube',
  twitch: 'Twitch',
  vimeo: 'Vimeo',
  dailymotion: 'Dailymotion',
  kick: 'Kick',
};

/** What a client tells the server it can play: the sites beside YouTube, and Kick, which came later. */
export const WATCH_SITES_FEATURE = 'watchSites';
export const WATCH_KICK_FEATURE = 'watchKick';

/** A live stream's id is "c:" and its channel. */
const VIDEO_ID: Record<WatchSite, RegExp> = {
  youtube: /^[\w-]{11}$/,
  twitch: /^(?:v\d{5,14}|c:\w{3,25})$/,
  vimeo: /^\d{5,12}(?::[0-9a-f]{6,20})?$/,
  dailymotion: /^x[A-Za-z0-9]{4,12}$/,
  kick: /^c:[a-z0-9_-]{2,40}$/,
};

/** Pages of the sites that look like channels. */
const TWITCH_PAGES = new Set([
  'directory',
  'videos',
  'settings',
  'p',
  'downloads',
  'jobs',
  'search',
  'login',
  'signup',
  'subscriptions',
  'inventory',
  'wallet',
  'drops',
  'friends',
  'messages',
]);
/**
 * Compared in lower case and only with paths of a single part; a longer Kick path is turned down
 * before this set matters.
 */
const KICK_PAGES = new Set([
  'categories',
  'browse',
  'following',
  'search',
  'video',
  'videos',
  'clips',
  'dashboard',
  'settings',
  'terms-of-service',
  'privacy-policy',
  'community-guidelines',
]);

const LINK_MAX = 500;
/**
 * A day in seconds, 86400. A later start, such as 30h, is lowered to this and not refused.
 */
const START_MAX = 24 * 60 * 60;

export type WatchLink = {
  site: WatchSite;
  videoId: string;
  live: boolean;
  /** Seconds into the video. */
  start: number;
};

export const isWatchSite = (value: unknown): value is WatchSite => isOneOf(WATCH_SITES, value);

/**
 * The site is checked before the lookup, so that there is a pattern to test with. The guard
 * narrows the id alone, not the site.
 */
export const isWatchVideoId = (site: unknown, id: unknown): id is string =>
  isWatchSite(site) && typeof id === 'string' && VIDEO_ID[site].test(id);

export const isYouTubeId = (value: unknown): value is string => isWatchVideoId('youtube', value);

/**
 * Kick counts as a stream whatever `live` says, since its ids are channels; for Twitch the flag
 * decides, and the other sites ignore it.
 */
export function defaultWatchTitle(site: WatchSite = 'youtube', live = false) {
  const isStream = site === 'kick' || (site === 'twitch' && live);
  return `${WATCH_SITE_NAMES[site]} ${isStream ? 'stream' : 'video'}`;
}

/** The video or stream that a pasted link or YouTube id names. */
export function watchLinkFrom(text: string): WatchLink | null {
  const youTubeId = youTubeIdFrom(text);
  const link = splitLink(text);
  // When neither step finds anything the empty list leaves `site` undefined, which ends in null on
  // the next line.
  const [site, videoId] = youTubeId ? (['youtube', youTubeId] as const) : (link && videoOf(link)) || [];
  if (!site || !isWatchVideoId(site, videoId)) return null;
  // Only the patterns of Twitch and Kick let an id begin with "c:". A stream has no place to start
  // from, so a time in its link is dropped.
  const live = videoId.startsWith('c:');
  return { site, videoId, live, start: live ? 0 : youTubeStartFrom(text) };
}

/**
 * The bare id is tested before the text is split, because eleven letters without a slash would be
 * read as a host.
 */
export function youTubeIdFrom(text: string) {
  const trimmed = text.trim();
  if (isYouTubeId(trimmed)) return trimmed;
  const link = splitLink(trimmed);
  const id = link && youTubeIdOf(link);
  return isYouTubeId(id) ? id : null;
}

/** The second at which an address, of any of the sites, starts its video. */
export function youTubeStartFrom(text: string) {
  const link = splitLink(text);
  // A `t` that is present but empty still wins over `start`, as ?? moves on only from a missing
  // key. The hash serves links that end like #t=90s.
  const value =
    link?.query.get('t') ?? link?.query.get('start') ?? /t=([^&]*)/.exec(link?.hash ?? '')?.[1] ?? '';
  // Plain digits get an "s" so that one pattern reads both forms: 90 is 90 seconds, and 1h2m5s is
  // 3600 + 120 + 5 = 3725. Text such as 1:30 doesn't match and leaves the zeros.
  const time = /^(?:(\d+)h)?(?:(\d+)m)?(?:(\d+)s)?$/.exec(/^\d+$/.test(value) ? `${value}s` : value);
  const [, hours = 0, minutes = 0, seconds = 0] = time ?? [];
  return Math.min(Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds), START_MAX);
}

type LinkParts = { host: string; parts: string[]; query: Map<string, string>; hash: string };

/**
 * The whole text has to be the link: a space inside it gives null. The scheme may be absent, and
 * nothing is percent-decoded.
 */
function splitLink(text: string): LinkParts | null {
  const trimmed = text.trim();
  if (trimmed.length > LINK_MAX) return null;
  const link = /^(?:https?:\/\/)?([^/?#\s]+)(\/[^?#\s]*)?(?:\?([^#\s]*))?(#\S*)?$/i.exec(trimmed);
  if (!link) return null;
  const [, host = '', path = '', search = '', hash = ''] = link;
  const query = new Map<string, string>();
  for (const piece of search.split('&').filter(Boolean)) {
    const [key = ''] = piece.split('=', 1);
    // The first of repeated keys wins. Slicing after the key keeps later equals signs: a=b=c gives
    // "a" and "b=c".
    if (!query.has(key)) query.set(key, piece.slice(key.length + 1));
  }
  return {
    host: host
      .toLowerCase()
      .replace(/:\d+$/, '')
      .replace(/^www\./, ''),
    parts: path.split('/').filter(Boolean),
    query,
    hash,
  };
}

function youTubeIdOf({ host, parts, query }: LinkParts) {
  const site = VIDEO_HOSTS.get(host);
  const [first = '', second] = parts;
  if (site === 'youtubeShort') return first;
  if (site !== 'youtube') return null;
  if (first === 'watch') return query.get('v');
  return ['shorts', 'live', 'embed', 'v', 'e'].includes(first) ? second : null;
}

/** What an address on another site would name; whether the id has its site's form is still open. */
function videoOf({ host, parts, query }: LinkParts): readonly [WatchSite, string] | null {
  const [first = '', second = '', third = ''] = parts;
  const page = first.toLowerCase();
  const form = VIDEO_HOSTS.get(host);
  switch (form) {
    case 'twitch':
      if (parts.length === 1) return TWITCH_PAGES.has(page) ? null : ['twitch', `c:${page}`];
      // Both /name/v/12345 and /videos/12345 give v12345. Other paths leave a lone "v", which the
      // id pattern refuses.
      return ['twitch', `v${second === 'v' ? third : first === 'videos' ? second : ''}`];
    case 'twitchPlayer': {
      const video = `v${(query.get('video') ?? '').replace(/^v/, '')}`;
      const channel = `c:${(query.get('channel') ?? '').toLowerCase()}`;
      // The video wins if its id is well formed, with or without its "v" in the query; otherwise
      // the channel is the candidate.
      return ['twitch', isWatchVideoId('twitch', video) ? video : channel];
    }
    case 'kick':
      return parts.length !== 1 || KICK_PAGES.has(page) ? null : ['kick', `c:${page}`];
    case 'vimeo': {
      // The number may stand behind other parts, as in /channels/name/12345, and the part after it
      // is tried as the hash.
      const at = parts.findIndex((part) => /^\d{5,12}$/.test(part));
      return at === -1 ? null : ['vimeo', withHash(parts[at], parts[at + 1])];
    }
    case 'vimeoPlayer':
      return first === 'video' ? ['vimeo', withHash(second, query.get('h'))] : null;
    case 'dailymotion':
    case 'dailymotionGeo':
      if (first === 'video') return ['dailymotion', withoutSlug(second)];
      if (first === 'embed' && second === 'video') return ['dailymotion', withoutSlug(third)];
      return form === 'dailymotion' ? null : ['dailymotion', withoutSlug(query.get('video'))];
    case 'dailymotionShort':
      return ['dailymotion', withoutSlug(first)];
    default:
      return null;
  }
}

/** Private videos of Vimeo play only with the hash of their link. */
const withHash = (id = '', hash = '') => (/^[0-9a-f]{6,20}$/.test(hash) ? `${id}:${hash}` : id);

/**
 * Cuts at the first underscore: x8abcd1_some-title becomes x8abcd1.
 */
const withoutSlug = (id = '') => id.replace(/_.*/, '').toLowerCase();
