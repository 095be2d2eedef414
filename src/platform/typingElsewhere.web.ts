import { useEffect } from 'react';

const FIELDS = 'input, textarea, select, [contenteditable]';

/**
 * Whoever clicks something, as a reaction or a photo, and then types means the field with this `nativeID`. Otherwise the
 * button would go on having the keyboard, and the first space would press it again. Words whose own field is gone, as with
 * a deleted chat, go to no other one.
 */
export function useTypingElsewhere(id: string): void {
  useEffect(() => {
    let hasClicked = false;
    const clicked = ({ target }: PointerEvent) => {
      hasClicked = !(target as Element).closest(FIELDS);
    };
    const pressed = (event: KeyboardEvent) => {
      const isLetter = event.key.length === 1 && !event.ctrlKey && !event.metaKey && !event.altKey;
      const field = document.getElementById(id);
      const isMeant = hasClicked && isLetter && !document.activeElement?.matches(FIELDS);
      hasClicked = false;
      if (!isMeant || !field?.checkVisibility() || field.closest('[inert]')) return;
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
