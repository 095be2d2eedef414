import { onSignOut } from '@/core/session';
import { prefs } from '@/core/storage';

/** Red heart, tears of joy, open mouth, crying, fire, thumbs up. */
export const QUICK_REACTIONS = [
  '\u2764\uFE0F',
  '\u{1F602}',
  '\u{1F62E}',
  '\u{1F622}',
  '\u{1F525}',
  '\u{1F44D}',
];

const KEPT = 24;

let recent: Promise<string[]> | undefined;

/** The emoji used last, newest first. */
export function recentEmoji(): Promise<string[]> {
  recent ??= prefs.get<string[]>('recentEmoji', []);
  return recent;
}

// The session takes the saved ones along.
onSignOut(() => {
  recent = undefined;
});

export async function noteEmojiUsed(emoji: string) {
  recent = recentEmoji().then((list) => [emoji, ...list.filter((other) => other !== emoji)].slice(0, KEPT));
  prefs.set('recentEmoji', await recent);
}
