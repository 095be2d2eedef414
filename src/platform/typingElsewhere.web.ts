import { useEffect } from 'react';

const FIELDS = 'input, textarea, select, [contenteditable]';

/** A button that was clicked, not reached by key, would be pressed again by the first space of a text. */
const wantsKeys = ({ key }: KeyboardEvent, now: Element) =>
  now.matches(FIELDS) || (key === ' ' && now.matches(':focus-visible'));

/**
 * Whoever begins to type while no field has the keyboard means the one with this `nativeID`: they have clicked something
 * since it came. Otherwise the words may be for a field that has just gone.
 */
export function useTypingElsewhere(id: string): void {
  useEffect(() => {
    let hasClicked = false;
    const clicked = () => {
      hasClicked = true;
    };
    const pressed = (event: KeyboardEvent) => {
      if (!hasClicked) return;
      const isLetter = event.key.length === 1 && !event.ctrlKey && !event.metaKey && !event.altKey;
      const field = document.getElementById(id);
      const now = document.activeElement;
      if (!isLetter || !field?.checkVisibility() || field.closest('[inert]')) return;
      if (now && wantsKeys(event, now)) return;
      // The letter follows the keyboard into the field.
      field.focus({ preventScroll: true });
      event.stopImmediatePropagation();
    };
    window.addEventListener('pointerdown', clicked, true);
    window.addEventListener('keydown', pressed, true);
    return () => {
      window.removeEventListener('pointerdown', clicked, true);
      window.removeEventListener('keydown', pressed, true);
    };
  }, [id]);
}
