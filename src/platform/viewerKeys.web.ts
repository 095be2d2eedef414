import type { View } from 'react-native';

const ZOOMS: Record<string, number> = { '+': 1.5, '=': 1.5, '-': 1 / 1.5, '0': 0 };

/**
 * The arrows turn the pages, plus and minus zoom, and 0 fits the photo into the window. Ctrl with the wheel zooms, and
 * so do two fingers on a touchpad, which look the same.
 */
export function onViewerKeys(
  view: View | null,
  turn: (to: 'before' | 'after') => void,
  zoom: (factor: number, x: number, y: number) => void,
) {
  const viewer = view as unknown as HTMLElement | null;
  const ending = new AbortController();
  const { signal } = ending;
  viewer?.addEventListener(
    'keydown',
    ({ key, altKey, ctrlKey, metaKey }) => {
      if (altKey || ctrlKey || metaKey) return;
      if (key === 'ArrowRight') turn('after');
      else if (key === 'ArrowLeft') turn('before');
      else if (key in ZOOMS) zoom(ZOOMS[key] ?? 1, innerWidth / 2, innerHeight / 2);
    },
    { signal },
  );
  viewer?.addEventListener(
    'wheel',
    (event) => {
      if (!event.ctrlKey) return;
      // Else the browser zooms the page.
      event.preventDefault();
      zoom(Math.exp(-event.deltaY / 200), event.clientX, event.clientY);
    },
    { signal, passive: false },
  );
  return () => ending.abort();
}
