import { useEffect } from 'react';

const FIELDS = 'input, textarea, select, [contenteditable]';
/** They are pressed for the letter that follows. */
const BEFORE_LETTERS = ['Shift', 'CapsLock', 'AltGraph', 'Dead'];

/** What is typed next is meant for the field, as after a click. That may also have led to the screen with the field. */
let meansField = false;
/** Otherwise the keyboard is where Tab has led it, and means the button there. */
let usesMouse = false;
globalThis.addEventListener?.(
  'pointerdown',
  ({ target }) => {
    usesMouse = true;
    meansField = !(target as Element).closest(FIELDS);
  },
  true,
);
globalThis.addEventListener?.(
  'keyup',
  ({ key }) => {
    if (key === 'Tab') usesMouse = false;
    // It closes what a click has opened, as a search.
    if (key === 'Escape') meansField = usesMouse;
    else if (!BEFORE_LETTERS.includes(key)) meansField = false;
  },
  true,
);

/** The click leads to a chat that may have to be made first: what is typed meanwhile is for nobody else. */
export function expectOtherField(): void {
  meansField = false;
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
      const field = document.getElementById(id);
      const isMeant = meansField && isLetter && !document.activeElement?.matches(FIELDS);
      if (!isMeant || !field?.checkVisibility() || field.closest('[inert]')) return;
      // The letter follows the keyboard into the field.
      field.focus({ preventScroll: true });
      event.stopImmediatePropagation();
    };
    window.addEventListener('keydown', pressed, true);
    return () => window.removeEventListener('keydown', pressed, true);
  }, [id]);
}
