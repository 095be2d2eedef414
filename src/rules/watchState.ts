/*
 * Checks the messages about watching together and puts them into words. The cleaners take an
 * unknown value and build a new object from the fields they name, so other keys don't pass on; a
 * bad required field gives null, while a bad optional one falls back. The cleaner of updates runs
 * the one for states and then compares the call ids. The text functions turn such states, and the
 * player's errors and reports, into lines to show.
 */
import { BROWSER_APP_HOST } from './hosts';
import { cutText, isObject, isOneOf } from './text';
import { hourClock } from './times';
import {
  defaultWatchTitle,
  isWatchSite,
  isWatchVideoId,
  WATCH_SITE_NAMES,
  type WatchSite,
} from './watchLinks';

export const WATCH_REACTIONS = ['heart', 'laugh', 'wow', 'fire'] as const;

/** The step of the "back" and "forward" buttons. */
export const WATCH_SKIP_SEC = 10;

/**
 * A new action needs a case in watchActionText, or it gives no line, and a place in the list of
 * noteWatchChange if players should follow it at once.
 */
const WATCH_ACTIONS = [
  'start',
  'change',
  'play',
  'pause',
  'seek',
  'back',
  'forward',
  'control',
  'ended',
] as const;
export type WatchAction = (typeof WATCH_ACTIONS)[number];

/** The video that the people of a call watch together. */
export type WatchState = {
  callId: string;
  site: WatchSite;
  videoId: string;
  /**
   * After cleaning, true is possible for Twitch and Kick alone.
   */
  live: boolean;
  title: string;
  channel: string | null;
  /**
   * Null if unknown; the sync then goes by the duration that the player reports.
   */
  durationSec: number | null;
  startedBy: string;
  /** Who may pause and skip. */
  control: 'everyone' | 'starter';
  playing: boolean;
  /** Seconds into the video at the server's time `at`. */
  position: number;
  /**
   * In milliseconds, unlike `position`; watchPositionAt divides the time since then by 1000 before
   * adding the two.
   */
  at: number;
  last: { userId: string; action: WatchAction } | null;
  seq: number;
};

/** `watch` is null once watching has stopped; `serverNow` is the server's clock as it sent this. */
export type WatchUpdate = { callId: string; watch: WatchState | null; serverNow: number };

export type WatchReaction = {
  callId: string;
  userId: string;
  reaction: (typeof WATCH_REACTIONS)[number];
  id: string;
};

/** What the player says of itself; the duration is 0 until it knows. */
export type PlayerReport = {
  state: 'unstarted' | 'ended' | 'playing' | 'paused' | 'buffering' | 'cued';
  time: number;
  duration: number;
  muted: boolean;
};

/** What the player page knows of its talk with the site's own player. */
export type PlayerDiag = {
  site?: string;
  mode?: string;
  /** The last thing that the site's player said, and how many seconds ago. */
  from?: string;
  ago?: number;
  count?: number;
  /** Seconds of waiting for a first word. */
  since?: number;
  listens?: number;
  reloads?: number;
};

const TITLE_MAX = 120;
/** The longest video that can be watched together. */
export const WATCH_MAX_SEC = 48 * 60 * 60;
/**
 * In milliseconds, for `at` and `serverNow`.
 */
const CLOCK_MAX = 1e14;
const SEQ_MAX = 1e12;

/**
 * Checks the shape, not the version digits. Either letter case passes and is left as it is, so two
 * spellings of one id are unequal wherever ids are compared with ===.
 */
export const isUuid = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/i.test(value);

/**
 * NaN fails both comparisons and Infinity the second, so with a finite `max` the value is finite
 * too. Both ends of the range are included, and fractions pass.
 */
const isUpTo = (max: number, value: unknown): value is number =>
  typeof value === 'number' && value >= 0 && value <= max;

export const isWatchReaction = (value: unknown): value is WatchReaction['reaction'] =>
  isOneOf(WATCH_REACTIONS, value);

export function cleanWatchState(raw: unknown): WatchState | null {
  if (!isObject(raw)) return null;
  // The default stands in for a missing site only; a null stays null and is refused below.
  const { callId, site = 'youtube', videoId, startedBy, control, playing, position, at, seq } = raw;
  if (!isUuid(callId) || !isUuid(startedBy)) return null;
  // The site comes first, since it selects the pattern that the id is held against.
  if (!isWatchSite(site) || !isWatchVideoId(site, videoId)) return null;
  if ((control !== 'everyone' && control !== 'starter') || typeof playing !== 'boolean') return null;
  if (!isUpTo(WATCH_MAX_SEC, position) || !isUpTo(CLOCK_MAX, at) || !isUpTo(SEQ_MAX, seq)) return null;
  const saysLive = raw.live === true;
  // `live` is worked out from the site, not copied: Kick is live even if the message says
  // otherwise, and Twitch needs a strict true. An empty title is kept, since the default replaces
  // only what isn't a string. A bad channel or length becomes null and leaves the rest intact.
  return {
    callId,
    site,
    videoId,
    live: site === 'kick' || (site === 'twitch' && saysLive),
    title: typeof raw.title === 'string' ? cutText(raw.title, TITLE_MAX) : defaultWatchTitle(site, saysLive),
    channel: typeof raw.channel === 'string' ? cutText(raw.channel, TITLE_MAX) : null,
    durationSec: isUpTo(WATCH_MAX_SEC, raw.durationSec) ? raw.durationSec : null,
    startedBy,
    control,
    playing,
    position,
    at,
    last: cleanLast(raw.last),
    seq,
  };
}

/**
 * A malformed action costs just itself: the state stays usable, without a line about who did what.
 */
function cleanLast(raw: unknown): WatchState['last'] {
  if (!isObject(raw) || !isUuid(raw.userId) || !isOneOf(WATCH_ACTIONS, raw.action)) return null;
  return { userId: raw.userId, action: raw.action };
}

export function cleanWatchUpdate(raw: unknown): WatchUpdate | null {
  if (!isObject(raw)) return null;
  const { callId, serverNow } = raw;
  if (!isUuid(callId) || !isUpTo(CLOCK_MAX, serverNow)) return null;
  // Compared strictly, so that a missing `watch` goes on to the state's cleaner and fails there,
  // instead of passing for "stopped".
  if (raw.watch === null) return { callId, watch: null, serverNow };
  const watch = cleanWatchState(raw.watch);
  // Refuses two cases at once: a state that didn't pass, where ?. gives undefined, and one that
  // belongs to another call.
  return watch?.callId === callId ? { callId, watch, serverNow } : null;
}

export function cleanWatchReaction(raw: unknown): WatchReaction | null {
  if (!isObject(raw)) return null;
  const { callId, userId, reaction, id } = raw;
  if (!isUuid(callId) || !isUuid(userId) || !isWatchReaction(reaction)) return null;
  // An empty id is accepted; the limit is on its length alone.
  return typeof id === 'string' && id.length <= 64 ? { callId, userId, reaction, id } : null;
}

/**
 * Under "starter" the ids must be equal to the letter, upper or lower case included.
 */
export const canControlWatch = (state: Pick<WatchState, 'control' | 'startedBy'>, userId: string) =>
  state.control === 'everyone' || state.startedBy === userId;

/** The last action as a line; `who` is "You" or the name of whoever did it. */
export function watchActionText(state: Pick<WatchState, 'last' | 'position' | 'control'>, who: string) {
  switch (state.last?.action) {
    case 'start':
      return `${who} started the video`;
    case 'change':
      return `${who} changed the video`;
    case 'play':
      return `${who} pressed play`;
    case 'pause':
      return `${who} paused for everyone`;
    case 'seek':
      // This is the position stored with the state, so the line doesn't move on while the video
      // plays.
      return `${who} skipped to ${videoTime(state.position)}`;
    case 'back':
      return `${who} went back ${WATCH_SKIP_SEC} seconds`;
    case 'forward':
      return `${who} skipped ahead ${WATCH_SKIP_SEC} seconds`;
    case 'control':
      if (state.control === 'everyone') return `${who} let everyone pause and skip`;
      // "You" stands inside the sentence here and is lowered; a name is left as it is.
      return `Only ${who === 'You' ? 'you' : who} can pause and skip now`;
    case 'ended':
      return 'The video ended';
    default:
      return null;
  }
}

/**
 * Rounds down, so 65.9 shows as 1:05, and negative times show as zero. NaN has to be caught first,
 * because Math.max would hand it on.
 */
export const videoTime = (seconds: number) =>
  hourClock(Number.isFinite(seconds) ? Math.max(Math.floor(seconds), 0) : 0);

/** By the error codes of YouTube's player. */
const PLAYER_ERRORS = new Map([
  [2, "That link doesn't point to a video that can be played."],
  [5, "This video can't be played here."],
  [100, 'This video was removed or made private.'],
  [101, "This video can't be played outside YouTube."],
  [150, "This video can't be played outside YouTube."],
]);

const siteName = (site: string, otherwise: string) =>
  isWatchSite(site) ? WATCH_SITE_NAMES[site] : otherwise;

/**
 * The named codes are handled before the numeric lookup. There "150" finds the same text as 150,
 * while an unknown word becomes NaN, matches no entry and ends in the general sentence.
 */
export function watchErrorText(code: number | string, site = 'youtube') {
  if (code === 'twitch-app') {
    return `Twitch can't play in the desktop app. It plays in the browser version (${BROWSER_APP_HOST}) and on phones.`;
  }
  if (code === 'noload') {
    if (site === 'vimeo') return "Vimeo didn't load here. Its owner may only allow it on certain websites.";
    return `${siteName(site, 'The video site')} didn't load here.`;
  }
  const otherwise =
    site === 'youtube' ? "YouTube couldn't play this video." : "This video couldn't be played here.";
  return PLAYER_ERRORS.get(Number(code)) ?? otherwise;
}

/** One line for whoever looks into a player that doesn't play. */
export function watchDiagText(diag: PlayerDiag | null, ready: boolean, report: PlayerReport) {
  const state = ready ? 'ready' : 'not ready';
  if (!diag) return `player: ${state} · no word from the player page yet`;
  // `ago` defaults to -1 so that a missing age reads as nothing heard, while 0 means heard just
  // now.
  const {
    site = 'youtube',
    mode = '?',
    from,
    ago = -1,
    count = 0,
    since = 0,
    listens = 0,
    reloads = 0,
  } = diag;
  const name = siteName(site, 'site');
  const length = report.duration ? ` of ${Math.round(report.duration)} s` : '';
  // A zero `reloads` is left in the list as 0 and dropped by the filter, so the line mentions
  // reloads only after one has happened.
  return [
    `player: ${state} (${mode})`,
    from && ago >= 0
      ? `${name} last said "${from}" ${ago} s ago (${count} messages)`
      : `nothing from ${name} in ${since} s`,
    `listening sent ${listens}×`,
    reloads && `reloaded ${reloads}×`,
    `state ${report.state}, ${report.time.toFixed(1)} s${length}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
