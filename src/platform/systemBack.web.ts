/** The newest first, as on a phone: what lies on top goes before what is under it. */
let listeners: { handle: (byEscape: boolean) => boolean }[] = [];

/** An older browser doesn't have it: there, its back button leaves the screen. */
const history: Navigation | undefined = window.navigation;

const tell = (byEscape: boolean) => listeners.some(({ handle }) => handle(byEscape));

/** In a browser, Escape goes back, and so does its own button. */
export function onSystemBack(handle: (byEscape: boolean) => boolean): () => void {
  if (listeners.length === 0) {
    window.addEventListener('keydown', pressed, true);
    history?.addEventListener('navigate', leaving);
  }
  const listener = { handle };
  listeners = [listener, ...listeners];
  return () => {
    listeners = listeners.filter((other) => other !== listener);
    if (listeners.length > 0) return;
    window.removeEventListener('keydown', pressed, true);
    history?.removeEventListener('navigate', leaving);
  };
}

/** Once it is dealt with, no other part of the page hears of it. */
function pressed(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return;
  // The browser closes its own dialogs.
  if (document.querySelector('dialog[open]') || !tell(true)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** Where somebody asks the browser to go one step back. What the app does by itself goes its way. */
function leaving(event: NavigateEvent) {
  const { navigationType, userInitiated, cancelable, destination } = event;
  const isBack = navigationType === 'traverse' && destination.index + 1 === history?.currentEntry?.index;
  if (!isBack || !userInitiated || !cancelable) return;
  event.preventDefault();
  // Until the browser has given up its step, it counts those of the app from there: they would lead too far.
  setTimeout(() => tell(false) || history?.traverseTo(destination.key));
}
