/*
 * Checks usernames, display names, nicknames, passwords and birthdays, and counts down a call with
 * one person left. The checks return a sentence to show for the first problem they meet, or null
 * when the input passes, so their order decides what people read. Birthdays go through dateParts
 * for their shape, then isRealDate, then ageOn.
 */
import { CALL_SOLO_WARN_MS } from './limits';
import { foldSpace } from './text';
import { minuteClock } from './times';

export const USERNAME_MIN = 3;
export const USERNAME_MAX = 20;
/**
 * Lengths are counted in UTF-16 units, so one 😀 takes two of the 32.
 */
export const DISPLAY_NAME_MAX = 32;
export const NICKNAME_MAX = 32;
export const PASSWORD_MIN = 8;
export const PASSWORD_MAX = 128;
export const EMAIL_MAX = 254;
export const MINIMUM_AGE = 13;
export const BIO_MAX = 190;
export const STATUS_TEXT_MAX = 80;

/**
 * Entries must be in small letters, because usernameProblem lowers the name before it looks here.
 */
export const RESERVED_USERNAMES: ReadonlySet<string> = new Set([
  'admin',
  'administrator',
  'quivel',
  'quivelapp',
  'help',
  'mod',
  'moderator',
  'official',
  'root',
  'security',
  'staff',
  'support',
  'system',
  'team',
]);

/**
 * Covers the characters and both ends only. 'an._a' passes, so usernameProblem looks for
 * neighbouring marks itself.
 */
export const USERNAME_PATTERN = /^[A-Za-z0-9](?:[A-Za-z0-9._]*[A-Za-z0-9])?$/;

/** Control characters, zero-width characters and text-direction marks. */
export const CONTROL_CHARS = /[\p{Cc}\u200B-\u200F\u202A-\u202E\u2066-\u2069]/u;

export function usernameProblem(name: string) {
  if (name.length < USERNAME_MIN) return `Usernames need at least ${USERNAME_MIN} characters.`;
  if (name.length > USERNAME_MAX) return `Usernames can be at most ${USERNAME_MAX} characters.`;
  if (!USERNAME_PATTERN.test(name))
    return 'Use letters, numbers, periods and underscores. Start and end with a letter or number.';
  if (/[._]{2}/.test(name)) return "Periods and underscores can't be next to each other.";
  if (RESERVED_USERNAMES.has(name.toLowerCase())) return "That username isn't available.";
  return null;
}

export function displayNameProblem(name: string) {
  if (!name) return 'Enter a display name.';
  if (name.length > DISPLAY_NAME_MAX) return `Display names can be at most ${DISPLAY_NAME_MAX} characters.`;
  // CONTROL_CHARS has no g flag, so test() starts from the beginning on each call. With one, it
  // would remember its position and miss matches.
  if (CONTROL_CHARS.test(name)) return "Display names can't contain hidden characters.";
  return null;
}

export const cleanNickname = foldSpace;

/**
 * An empty nickname passes, unlike an empty display name.
 */
export function nicknameProblem(nickname: string) {
  if (nickname.length > NICKNAME_MAX) return `Nicknames can be at most ${NICKNAME_MAX} characters.`;
  if (CONTROL_CHARS.test(nickname)) return "Nicknames can't contain hidden characters.";
  return null;
}

/**
 * Only 0 to 9 count as digits, but letters of any script count as letters.
 */
const hasDigit = (text: string) => /[0-9]/.test(text);
const hasLetter = (text: string) => /\p{L}/u.test(text);

export type PasswordRule = {
  id: 'length' | 'number' | 'letter' | 'symbol';
  label: string;
  test: (password: string) => boolean;
  /**
   * False for a rule that adds to the strength without being demanded by passwordProblem.
   */
  required: boolean;
};

/**
 * STRENGTH_LABELS needs one entry more than there are rules, for the score of 0. A new rule needs
 * a new label.
 */
export const PASSWORD_RULES: readonly PasswordRule[] = [
  {
    id: 'length',
    label: 'At least 8 characters',
    // The label spells out the 8, so it has to change together with PASSWORD_MIN.
    test: (password) => password.length >= PASSWORD_MIN,
    required: true,
  },
  { id: 'number', label: 'One number', test: hasDigit, required: true },
  { id: 'letter', label: 'One letter', test: hasLetter, required: true },
  {
    id: 'symbol',
    label: 'One symbol (!@#$)',
    // Neither spaces nor letters and digits of any script are symbols: '!' is one, '٣' isn't.
    test: (password) => /[^\p{L}\p{N}\s]/u.test(password),
    required: false,
  },
];

/** By the number of rules met. */
export const STRENGTH_LABELS = ['', 'Weak', 'Fair', 'Good', 'Strong'] as const;

export const strengthOf = (password: string) => PASSWORD_RULES.filter((rule) => rule.test(password)).length;

export function passwordProblem(password: string) {
  if (password.length < PASSWORD_MIN) return `Passwords need at least ${PASSWORD_MIN} characters.`;
  if (password.length > PASSWORD_MAX) return `Passwords can be at most ${PASSWORD_MAX} characters.`;
  if (!hasDigit(password)) return 'Passwords need at least one number.';
  if (!hasLetter(password)) return 'Passwords need at least one letter.';
  return null;
}

/**
 * Checks the shape alone: '2010-1-02' gives null, while '2015-13-01' gives its three numbers.
 */
function dateParts(date: string) {
  const [, year, month, day] = /^([0-9]{4})-([0-9]{2})-([0-9]{2})$/.exec(date) ?? [];
  return year ? { year: Number(year), month: Number(month), day: Number(day) } : null;
}

/**
 * Day 0 of the following month is the last day of this one. Date.UTC counts months from 0, so
 * passing month 2 unchanged asks for the end of February: 28 for 2015.
 */
export function isRealDate(date: string) {
  const parts = dateParts(date);
  if (!parts) return false;
  const { year, month, day } = parts;
  // The calendar repeats every 400 years, and Date takes years below 100 for 1900 and later.
  const monthEnd = new Date(Date.UTC(2000 + (year % 400), month, 0)).getUTCDate();
  // Date rolls months 0 and 13 into the neighbouring years and still gives a monthEnd, so the
  // month needs its own check.
  return month >= 1 && month <= 12 && day >= 1 && day <= monthEnd;
}

/**
 * Takes a year off while this year's birthday is still ahead, by the UTC date. Born 2017-06-16,
 * seen on 2030-06-15: 13 - 1 = 12. Text of another shape gives NaN.
 */
export function ageOn(birthday: string, date: Date) {
  const born = dateParts(birthday);
  if (!born) return Number.NaN;
  const month = date.getUTCMonth() + 1;
  const beforeBirthday = month < born.month || (month === born.month && date.getUTCDate() < born.day);
  return date.getUTCFullYear() - born.year - (beforeBirthday ? 1 : 0);
}

export function birthdayProblem(birthday: string, today = new Date(), minimumAge = MINIMUM_AGE) {
  const born = dateParts(birthday);
  if (!born) return 'Enter your birthday.';
  if (!isRealDate(birthday)) return "That date doesn't exist.";
  if (born.year < 1900) return 'Check the year you were born.';
  const age = ageOn(birthday, today);
  // Must come before the minimum age, which a negative age would fail as well. Born tomorrow gives
  // 0 - 1 = -1.
  if (age < 0) return "Your birthday can't be in the future.";
  if (age < minimumAge) return `You need to be at least ${minimumAge} to use Quivel.`;
  return null;
}

/** What is left of a call with only one person in it, once that time runs out. */
export function soloCountdown(endsAt: string | null | undefined, now: number) {
  if (!endsAt) return null;
  const left = Date.parse(endsAt) - now;
  // NaN is not greater than anything, so an unreadable time needs its own test.
  if (Number.isNaN(left) || left > CALL_SOLO_WARN_MS) return null;
  // Rounding up keeps 0:00 for the very end: 4200 ms left reads 0:05.
  return minuteClock(Math.max(0, Math.ceil(left / 1000)));
}
