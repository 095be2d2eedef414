/** In a browser, Escape is what goes back. Once it is dealt with, no other part of the page hears of it. */
export function onSystemBack(handle: () => boolean): () => void {
  const pressed = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return;
    // The browser closes its own dialogs.
    if (document.querySelector('dialog[open]') || !handle()) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  window.addEventListener('keydown', pressed, true);
  return () => window.removeEventListener('keydown', pressed, true);
}
