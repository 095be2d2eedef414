/*
 * Holds the limits and defaults of a profile, and cleans the short texts people type into it.
 */
import { cutText, foldSpace } from './text';

export const PRONOUNS_MAX = 40;
export const BOARD_TILES_MAX = 6;
export const BOARD_NOTE_MAX = 190;
export const BOARD_GAMES_MAX = 3;
export const BOARD_TAGS_MAX = 8;
export const BOARD_TAG_MAX = 24;

/** Offered with one tap. */
export const PRONOUN_PICKS = ['she/her', 'he/him', 'they/them', 'Ask me'];

/** Who sees what of a profile whose owner never chose. */
export const DEFAULT_PROFILE_PRIVACY = {
  board: 'everyone',
  activity: 'friends',
  mutuals: 'everyone',
} as const;

export const IGDB_CREDIT = 'Game info by IGDB';

/**
 * Blank pronouns become null, while a blank tag stays an empty string.
 */
export const cleanPronouns = (typed: string) => cleanLine(typed, PRONOUNS_MAX) || null;
export const cleanInterestTag = (typed: string) => cleanLine(typed, BOARD_TAG_MAX);

/**
 * Normalised before the cut, so the limit counts the text as it is kept.
 */
const cleanLine = (typed: string, max: number) => cutText(foldSpace(typed.normalize('NFKC')), max);
