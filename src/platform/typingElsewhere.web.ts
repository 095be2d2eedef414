import { useEffect } from 'react';

const FIELDS = 'input, textarea, select, [contenteditable]';

/** A button that was clicked, not reached by key, would be pressed again by the first space of a text. */
const wantsKeys = ({ key }: KeyboardEvent, now: Element) =>
  now.matches(FIELDS) || (key === ' ' && now.matches(':focus-visible'));

/** Whoever begins to type while no field has the keyboard means the one with this `nativeID`. */
export function useTypingElsewhere(id: string): void {
  useEffect(() => {
    const pressed = (event: KeyboardEvent) => {
      const isLetter = event.key.length === 1 && !event.ctrlKey && !event.metaKey && !event.altKey;
      const field = document.getElementById(id);
      const now = document.activeElement;
      if (!isLetter || !field?.checkVisibility() || field.closest('[inert]')) return;
      if (now && wantsKeys(event, now)) return;
      // The letter follows the keyboard into the field.
      field.focus({ preventScroll: true });
      event.stopImmediatePropagation();
    };
    window.addEventListener('keydown', pressed, true);
    return () => window.removeEventListener('keydown', pressed, true);
  }, [id]);
}
