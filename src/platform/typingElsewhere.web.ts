import { useEffect } from 'react';
import { findInReach } from './reach.web';

const FIELDS = 'input, textarea, select, [contenteditable]';
/** Whoever uses them goes from button to button by keyboard. */
const BUTTON_KEYS = ['Tab', 'Enter', ' '];

/** The newest press of anything was a click, and of no field. A click may also lead to the screen with the field. */
let hasClicked = false;
globalThis.addEventListener?.(
  'pointerdown',
  ({ target }) => {
    hasClicked = !(target as Element).closest(FIELDS);
  },
  true,
);
globalThis.addEventListener?.(
  'keyup',
  ({ key }) => {
    if (BUTTON_KEYS.includes(key)) hasClicked = false;
  },
  true,
);

/** The click leads to a chat that may have to be made first: what is typed meanwhile is for nobody else. */
export function expectOtherField(): void {
  hasClicked = false;
}

/**
 * Whoever clicks something, as a reaction or a photo, and then types means the field with this `nativeID`. Otherwise the
 * button would go on having the keyboard, and the first space would press it again. Words whose own field is gone, as with
 * a deleted chat, go to no other one.
 */
export function useTypingElsewhere(id: string): void {
  useEffect(() => {
    const pressed = (event: KeyboardEvent) => {
      const isLetter = event.key.length === 1 && !event.ctrlKey && !event.metaKey && !event.altKey;
      if (!hasClicked || !isLetter || document.activeElement?.matches(FIELDS)) return;
      const field = findInReach(id);
      if (!field) return;
      // The letter follows the keyboard into the field.
      field.focus({ preventScroll: true });
      event.stopImmediatePropagation();
    };
    window.addEventListener('keydown', pressed, true);
    return () => window.removeEventListener('keydown', pressed, true);
  }, [id]);
}
