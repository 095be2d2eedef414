import { type Href, router } from 'expo-router';

/** Two taps of one hand. Whoever has seen the screen and gone back takes longer. */
const ONE_PRESS_MS = 600;

let last = { asked: '', at: 0 };

/** The same was asked for a moment ago: a second tap, before the first one's screen was there. */
export function isSecondTap(asked: unknown) {
  const now = { asked: JSON.stringify(asked), at: Date.now() };
  const again = now.asked === last.asked && now.at - last.at < ONE_PRESS_MS;
  last = now;
  return again;
}

/** Opens a screen, and never twice for one press. */
export function push(to: Href) {
  if (!isSecondTap(to)) router.push(to);
}
