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

/** Brings the keyboard into a layer: back to where it was, else to its dialog, which is then read out by name. */
export function focusLayer(layer: View | null | undefined) {
  const within = element(layer);
  if (!within || within.contains(document.activeElement)) return;
  const last = kept.get(within);
  if (last?.isConnected) return last.focus({ preventScroll: true });
  const start = within.querySelector<HTMLElement>('[role=dialog], [role=alert]') ?? within;
  start.tabIndex = -1;
  start.style.outline = 'none';
  start.focus({ preventScroll: true });
}

/** Brings the keyboard into a sheet that belongs to a screen. Gives the way back. */
export function visitSheet(sheet: View | null): () => void {
  const before = document.activeElement as HTMLElement | null;
  focusLayer(sheet);
  return () => {
    const now = document.activeElement;
    if (now === document.body || element(sheet)?.contains(now)) before?.focus({ preventScroll: true });
  };
}
