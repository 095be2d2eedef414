/** The newest first, as on a phone: what lies on top goes before what is under it. */
let listeners: { handle: () => boolean }[] = [];

/** In a browser, Escape is what goes back. Once it is dealt with, no other part of the page hears of it. */
export function onSystemBack(handle: () => boolean): () => void {
  if (listeners.length === 0) window.addEventListener('keydown', pressed, true);
  const listener = { handle };
  listeners = [listener, ...listeners];
  return () => {
    listeners = listeners.filter((other) => other !== listener);
    if (listeners.length === 0) window.removeEventListener('keydown', pressed, true);
  };
}

function pressed(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return;
  // The browser closes its own dialogs.
  if (document.querySelector('dialog[open]') || !listeners.some(({ handle }) => handle())) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}
