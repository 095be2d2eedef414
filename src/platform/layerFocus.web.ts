import type { View } from 'react-native';

const kept = new WeakMap<HTMLElement, HTMLElement>();
const element = (layer: View | null | undefined) => layer as unknown as HTMLElement | null | undefined;

/** Remembers where the keyboard is in a layer that is about to be covered. */
export function keepFocusOf(layer: View | null | undefined) {
  const within = element(layer);
  const active = document.activeElement;
  if (active instanceof HTMLElement && within?.contains(active)) kept.set(within, active);
}

/** Takes a covered layer out of the reach of Tab, mouse and screen reader, or lets it back in. */
export function shutOff(layer: View | null | undefined, covered: boolean) {
  const within = element(layer);
  if (within) within.inert = covered;
}

/** Brings the keyboard into a layer: back to where it was, else to its beginning. */
export function focusLayer(layer: View | null | undefined) {
  const within = element(layer);
  if (!within || within.contains(document.activeElement)) return;
  const last = kept.get(within);
  if (last?.isConnected) return last.focus({ preventScroll: true });
  within.tabIndex = -1;
  within.style.outline = 'none';
  within.focus({ preventScroll: true });
}
