import { useEffect } from 'react';
import { findInReach } from './reach.web';

const FIELDS = 'input, textarea, select, [contenteditable]';
/** What the newest press was for: words of a field, buttons that one goes through by keyboard, or neither. */
let newest: 'words' | 'buttons' | 'neither' = 'buttons';

const isField = (place: EventTarget | null) => (place as Element | null)?.matches?.(FIELDS) ?? false;
const isLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent) =>
  key.length === 1 && !ctrlKey && !metaKey && !altKey;

globalThis.addEventListener?.(
  'pointerdown',
  ({ target }) => {
    newest = (target as Element).closest(FIELDS) ? 'words' : 'neither';
  },
  true,
);
globalThis.addEventListener?.(
  'keydown',
  (event) => {
    if (event.key === 'Escape') newest = 'neither';
    else if (event.key === 'Tab' || event.key === 'Enter') newest = 'buttons';
    else if (isLetter(event) && isField(event.target)) newest = 'words';
  },
  true,
);

/** The click leads to a chat that may have to be made first: what is typed meanwhile is for nobody else. */
export function expectOtherField(): void {
  newest = 'words';
}

/**
 * Whoever does something else in between, as looking at a photo, and then types means the field with this `nativeID`. A
 * space presses the button that has the keyboard only for those who went there by keyboard. Words whose own field is
 * gone, as with a deleted chat, go to no other one.
 */
export function useTypingElsewhere(id: string): void {
  useEffect(() => {
    const pressed = (event: KeyboardEvent) => {
      const isMeant = newest === 'neither' || (newest === 'buttons' && event.key !== ' ');
      if (!isMeant || !isLetter(event) || isField(document.activeElement)) return;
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
