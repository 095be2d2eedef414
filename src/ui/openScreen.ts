import { type Href, router } from 'expo-router';
import { address, isFromLink, onAddress } from './front';

/** Two taps of one hand. */
const ONE_PRESS_MS = 600;

const NOTHING = { asked: '', at: 0 };
let last = NOTHING;

/** The same was asked for a moment ago: a second tap, before the first one's screen was there. */
export function isSecondTap(asked: unknown) {
  const now = { asked: JSON.stringify(asked), at: Date.now() };
  const again = now.asked === last.asked && now.at - last.at < ONE_PRESS_MS;
  last = now;
  return again;
}

let front = '';
let before = '';

onAddress(() => {
  const path = address();
  if (path === front) return;
  // Whoever has seen the screen and gone back may open it again at once.
  if (path === before) last = NOTHING;
  before = front;
  front = path;
});

/** Beside the left pane, what leads to a screen stays in reach while that is open. */
function isInFront(to: Href) {
  if (typeof to === 'string') return to === address();
  const params: Record<string, unknown> = { ...to.params };
  const path = to.pathname.replace(/\[(\w+)\]/g, (_, name: string) => {
    const value = params[name];
    delete params[name];
    return String(value);
  });
  return path === address() && Object.keys(params).length === 0;
}

/** Opens a screen: never twice for one press, and not over itself. */
export function openScreen(to: Href) {
  if (isSecondTap(to) || isInFront(to)) return;
  // From there, all that lies beneath would open a second time, and show every notice twice.
  if (isFromLink() && router.canDismiss()) router.dismissAll();
  router.push(to);
}
