import { useEffect } from 'react';
import { canBeReached, findInReach } from './reach.web';

const FIELDS = 'input, textarea, select, [contenteditable]';
/** What the newest press was for: words of a field, buttons that one goes through by keyboard, or neither. */
let newest: 'words' | 'buttons' | 'neither' = 'buttons';

const isField = (place: EventTarget | null) => (place as Element | null)?.matches?.(FIELDS) ?? false;
const isLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent) =>
  key.length === 1 && !ctrlKey && !metaKey && !altKey;

/** The field that got a letter, and when, until something else is done. */
let written: { field: Element; at: number } | null = null;

/** Somebody is in the middle of their words. What comes by itself takes no keyboard then: the rest would go there. */
export const isTyping = () => written !== null;

/** So soon, whoever writes on hasn't seen that the field is gone. */
const UNSEEN_MS = 1500;

/**
 * Somebody else may take the field away in the middle of a word, as by stopping the film beside it. The keyboard is back
 * at the button that was pressed last then, and the next space would press it again.
 */
function isForGoneField({ target, timeStamp }: KeyboardEvent) {
  if (!written || isField(target) || canBeReached(written.field)) return false;
  if (timeStamp - written.at > UNSEEN_MS) return false;
  written.at = timeStamp;
  return true;
}

globalThis.addEventListener?.(
  'pointerdown',
  ({ target }) => {
    written = null;
    newest = (target as Element).closest(FIELDS) ? 'words' : 'neither';
  },
  true,
);
globalThis.addEventListener?.(
  'keydown',
  (event) => {
    if ((isLetter(event) || event.key === 'Enter') && isForGoneField(event)) {
      event.preventDefault();
      event.stopImmediatePropagation();
      return;
    }
    // The next letter may be a capital.
    if (event.key !== 'Shift') written = null;
    if (event.key === 'Escape') newest = 'neither';
    else if (event.key === 'Tab' || event.key === 'Enter') newest = 'buttons';
  },
  true,
);
// Not every keyboard names its letters.
globalThis.addEventListener?.(
  'input',
  ({ target, timeStamp }) => {
    newest = 'words';
    written = { field: target as Element, at: timeStamp };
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
