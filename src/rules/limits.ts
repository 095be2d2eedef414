/**
 * How much there may be of messages, groups, files, voice notes and calls. The client and the local service both go by
 * this; a real server has its own word. Limits of accounts, constellations and what else there is stand with their rules.
 */

// Messages and groups

export const MESSAGE_MAX = 4000;
export const GROUP_MAX = 25;
export const GROUP_NAME_MAX = 50;
export const MAX_PINNED = 10;
/** Of the messages pinned in one chat. */
export const PINS_MAX = 50;
export const MAX_REACTIONS_PER_PERSON = 20;
/** So many chats can be given one message at a time. */
export const FORWARD_TARGETS_MAX = 5;
/** Of a reply to a notice from the service's team. */
export const TEAM_REPLY_MAX = 1000;

// Files and voice notes

export const MIB = 1024 * 1024;
export const PHOTO_MAX_BYTES = 8 * MIB;
export const ATTACHMENT_MAX_BYTES = 25 * MIB;
export const ATTACHMENTS_PER_MESSAGE = 10;
export const VOICE_MIN_MS = 200;
export const VOICE_MAX_MS = 5 * 60_000;
export const VOICE_MAX_BYTES = 6 * MIB;
export const VOICE_PEAKS_MAX = 64;
export const VIDEO_MAX_BYTES = 64 * MIB;
export const VIDEO_MAX_MS = 3 * 60_000;

// Calls

/** The phone's own part has the same number. */
export const RING_MS = 23_000;
/** How long a call goes on once only one person is left in it. */
export const CALL_SOLO_MS = 7 * 60_000;
/** The last stretch of that time, in which the countdown shows. */
export const CALL_SOLO_WARN_MS = 60_000;
