import {
  CFX_HOST,
  CONSTELLATION_ACCENTS,
  CONSTELLATION_COLORS,
  type ConstellationColor,
  cutText,
  escapeRe,
  foldSpace,
  isOneOf,
  isStreamLogin,
  KICK_HOST,
  PASSWORD_RULES,
  PHONE_MESSAGE_SOUNDS,
  PHONE_RINGTONES,
  plural,
  SITE_HOST,
  smallLetters,
  soundRows,
  TWITCH_HOST,
  textNumber,
  voiceTime,
  YOUTUBE_HOST,
} from '@/rules';
import type { Permission } from '@/rules/constellations';
import { FORUM_TAG_COLORS, type ForumTagColor } from '@/rules/forums';
import { FRIEND_LINK_CODE, FRIEND_LINK_PATTERN } from '@/rules/friendLinks';
import { type IntegrationScope, WEBHOOK_EVENTS, type WebhookEvent } from '@/rules/integrations';
import type { AlertSite } from '@/rules/liveAlerts';
import { EVENT_REMINDER_MINUTES, eventEnd, type Timed } from '@/rules/plannedEvents';
import { END_SEC, type Playback, watchPositionAt } from '@/rules/watchSync';

/**
 * Nothing in the app calls what stands in this folder: servers and other clients go by it. Whatever a screen comes to need
 * moves to the folder where it belongs. These are checks, texts and lists.
 */

// Accounts and friends

export const missingRule = (password: string) =>
  PASSWORD_RULES.find((rule) => rule.required && !rule.test(password))?.label ?? null;

/** The id in a scanned text with which a computer asks the phone to sign it in. */
export const qrIdFrom = (scanned: string) =>
  /(?:\/qr\/|qr-login\/)([A-Za-z0-9_-]{22})(?=[/?#]|$)/.exec(scanned.trim())?.[1] ?? null;

const IN_PATH = new RegExp(`(?<=^|/)i/(${FRIEND_LINK_CODE})(?=[/?#]|$)`);
const IN_QUERY = new RegExp(`(?<=[?&])friend=(${FRIEND_LINK_CODE})(?=[&#]|$)`);

/** The code in a pasted link, or the pasted code itself. */
export function friendLinkCodeFrom(pasted: string) {
  const text = pasted.trim();
  const inLink = IN_PATH.exec(text)?.[1] ?? IN_QUERY.exec(text)?.[1];
  return inLink ?? (FRIEND_LINK_PATTERN.test(text) ? text : null);
}

export const glowDetail = ({ litToday }: { litToday: boolean }, name: string) =>
  litToday
    ? `You and ${name} both wrote today. Keep it glowing tomorrow!`
    : `Write to ${name} today to keep it glowing. A missed day dims it a little.`;

// Chats and calls

/** Cuts a name around the place where a search hits the start of one of its words. */
export function splitMatch(text: string, search: string) {
  const wanted = smallLetters(search.trim());
  if (!wanted) return null;
  const lower = smallLetters(text);
  const start = lower.startsWith(wanted) ? 0 : lower.indexOf(` ${wanted}`) + 1;
  if (!start && !lower.startsWith(wanted)) return null;
  const end = start + wanted.length;
  return { before: text.slice(0, start), match: text.slice(start, end), after: text.slice(end) };
}

export const isLiveSite = (site: unknown) => site === 'twitch' || site === 'kick';

export const watchEnded = (state: Playback, serverTime: number) =>
  !!state.durationSec && watchPositionAt(state, serverTime) >= state.durationSec - END_SEC;

/** The length of a voice note, as "1:05". */
export const mmss = voiceTime;

const KB = 1024;
const MB = KB * KB;

export function fileSize(bytes: number) {
  if (bytes < KB) return `${bytes} B`;
  if (bytes < MB) return `${Math.round(bytes / KB)} KB`;
  return `${(bytes / MB).toFixed(bytes < 10 * MB ? 1 : 0)} MB`;
}

// Sounds

/** No longer offered; a phone that still has one gets the default. */
export const RETIRED_PHONE_RINGTONES = soundRows(
  ['fireflyDance', 'Firefly dance', 'ring-in-firefly', 'quivel_ringtone'],
  ['glowBells', 'Glow bells', 'ring-in-glowbells', 'quivel_ring_glow_bells'],
  ['marimbaRing', 'Marimba', 'ring-in-marimba', 'quivel_ring_marimba'],
  ['kalimbaRing', 'Kalimba', 'ring-in-kalimba', 'quivel_ring_kalimba'],
  ['glassChimes', 'Glass chimes', 'ring-in-glass', 'quivel_ring_glass'],
  ['classic', 'Classic', 'ring-in-classic', 'quivel_ring_classic'],
  ['electro', 'Electro', 'ring-in-electro', 'quivel_ring_electro'],
  ['chiptune', 'Chiptune', 'ring-in-chiptune', 'quivel_ring_chiptune'],
  ['groove', 'Groove', 'ring-in-groove', 'quivel_ring_groove'],
  ['steelDrums', 'Steel drums', 'ring-in-steel', 'quivel_ring_steel'],
  ['vibesRing', 'Vibes', 'ring-in-vibes', 'quivel_ring_vibes'],
  ['digitalBells', 'Digital bells', 'ring-in-fmbells', 'quivel_ring_digital_bells'],
  ['ring', 'Glow ring', 'ringtone', 'quivel_ring_glow'],
);

export const isPhoneMessageSound = (id: unknown) => PHONE_MESSAGE_SOUNDS.some((sound) => sound.id === id);
export const isPhoneRingtone = (id: unknown) => PHONE_RINGTONES.some((sound) => sound.id === id);

// Constellations

/** Any of these opens the constellation's settings. */
export const SETTINGS_PERMISSIONS: Permission[] = [
  'manageConstellation',
  'manageNebulas',
  'manageRoles',
  'approveRequests',
  'ban',
  'timeoutKick',
];

/** The color of a constellation that nobody chose one for. */
export const colorForName = (name: string): ConstellationColor =>
  CONSTELLATION_COLORS[textNumber(name) % CONSTELLATION_COLORS.length] ?? 'ember';

type Question = { multi: boolean; required: boolean; answers: readonly unknown[] };

/** "Pick any · 3 answers · required" */
export const onboardingQuestionLine = ({ multi, required, answers }: Question) =>
  `Pick ${multi ? 'any' : 'one'} · ${plural(answers.length, 'answer')}${required ? ' · required' : ''}`;

export const isConstellationAccent = (value: unknown) => isOneOf(CONSTELLATION_ACCENTS, value);

export const isForumTagColor = (value: unknown) =>
  isOneOf(Object.keys(FORUM_TAG_COLORS) as ForumTagColor[], value);

type Exported = Timed & { id: string; title: string; description?: string | null };

/** The event as an iCalendar file, with a reminder. */
export function eventIcs(event: Exported, location: string) {
  const title = icsText(event.title);
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Quivel//Events//EN',
    'BEGIN:VEVENT',
    `UID:${event.id}@${SITE_HOST}`,
    `DTSTAMP:${icsTime(Date.now())}`,
    `DTSTART:${icsTime(event.startsAt)}`,
    `DTEND:${icsTime(eventEnd(event))}`,
    `SUMMARY:${title}`,
    ...(event.description ? [`DESCRIPTION:${icsText(event.description)}`] : []),
    `LOCATION:${icsText(location)}`,
    'BEGIN:VALARM',
    `TRIGGER:-PT${EVENT_REMINDER_MINUTES}M`,
    'ACTION:DISPLAY',
    `DESCRIPTION:${title}`,
    'END:VALARM',
    'END:VEVENT',
    'END:VCALENDAR',
  ];
  return lines.map((line) => `${line}\r\n`).join('');
}

const icsTime = (at: string | number) => new Date(at).toISOString().replace(/[-:]|\.\d+/g, '');

/** A line break of any kind would start another line of the file. */
const icsText = (text: string) => text.replace(/[\\,;]/g, '\\$&').replace(/\r\n?|\n/g, '\\n');

// Bots, streams and game servers

/** The scopes that reach only the nebulas picked for the key. */
export const NEBULA_SCOPES: readonly IntegrationScope[] = ['messages:write', 'messages:read'];

export const isWebhookEvent = (value: unknown): value is WebhookEvent =>
  WEBHOOK_EVENTS.some(({ id }) => id === value);

/** A channel of Twitch or Kick, or one of YouTube by its id or its handle. */
export type ChannelRef = { login: string } | { youtubeId: string } | { handle: string };

const YOUTUBE = escapeRe(YOUTUBE_HOST);
const YOUTUBE_ID = new RegExp(`(?:^|${YOUTUBE}/channel/)(UC[\\w-]{22})(?=[/?#]|$)`);
const YOUTUBE_HANDLE = new RegExp(`^(?:${YOUTUBE}/)?@([\\w.-]{3,30})(?=[/?#]|$)`);

/** The channel that a typed name or pasted address means. */
export function parseChannel(site: AlertSite, typed: string): ChannelRef | null {
  const text = typed
    .trim()
    .replace(/^https?:\/\//i, '')
    .replace(/^(?:www|m)\./i, '');

  if (site === 'youtube') {
    const youtubeId = YOUTUBE_ID.exec(text)?.[1];
    if (youtubeId) return { youtubeId };
    const handle = YOUTUBE_HANDLE.exec(text)?.[1];
    return handle ? { handle } : null;
  }

  const lower = text.toLowerCase();
  const start = `${site === 'twitch' ? TWITCH_HOST : KICK_HOST}/`;
  const [login = ''] = (lower.startsWith(start) ? lower.slice(start.length) : lower).split(/[/?#]/, 1);
  return isStreamLogin(site, login) ? { login } : null;
}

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
