/** Limits that only a server keeps to. */

// Constellations

export const RULES_MAX = 10;
export const RULE_MAX = 200;
export const SIDEBAR_PINS_MAX = 5;
export const VOICE_PREVIEW_MS = 90000;
export const ONBOARDING_QUESTIONS_MAX = 6;
export const ONBOARDING_ANSWERS_MAX = 10;
export const ONBOARDING_TITLE_MAX = 100;
export const ONBOARDING_LABEL_MAX = 40;
export const ONBOARDING_DESCRIPTION_MAX = 80;
export const ONBOARDING_ANSWER_ROLES_MAX = 5;
export const ONBOARDING_ANSWER_NEBULAS_MAX = 10;

// Forums

export const FORUM_TAGS_MAX = 20;
export const FORUM_TAG_NAME_MAX = 24;
export const FORUM_GUIDELINES_MAX = 2000;
/** After how many quiet days threads can be set to close. */
export const THREAD_CLOSE_DAYS = [1, 3, 7, 30];

// Events

export const EVENT_TITLE_MAX = 80;
export const EVENT_DESCRIPTION_MAX = 500;
export const EVENT_MAX_AHEAD_DAYS = 366;

// Friends

export const FRIEND_LINK_DAILY_CAP = 50;
export const BROADCAST_TITLE_MAX = 60;

// Bots and apps

export const WEBHOOKS_PER_CONSTELLATION_MAX = 10;
export const WEBHOOK_FAILURES_MAX = 50;
export const MESSAGE_BUTTONS_MAX = 5;
export const MESSAGE_BUTTON_LABEL_MAX = 40;
export const MESSAGE_BUTTON_ID_PATTERN = /^[\w-]{1,64}$/;
/** As a bot registers it; members may type it in capitals. */
export const COMMAND_NAME_PATTERN = /^[a-z0-9][a-z0-9-]{0,31}$/;
export const COMMAND_DESCRIPTION_MAX = 100;
export const COMMANDS_PER_KEY_MAX = 25;
export const COMMAND_TEXT_MAX = 500;
export const LIVE_ALERTS_MAX = 10;
export const LIVE_ALERT_MESSAGE_MAX = 300;
