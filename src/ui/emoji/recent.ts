import { onSignOut } from '@/core/session';
import { prefs } from '@/core/storage';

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
