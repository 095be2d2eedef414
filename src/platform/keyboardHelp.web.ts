import { moveInGroups } from './keyGroups.web';

const PRESSED_BY_SPACE = ['checkbox', 'switch', 'radio', 'tab', 'option'];

/** Does for what the app draws what every browser does for its own controls. */
export function helpKeyboard(): () => void {
  const stop = returnToBusyButton();
  document.addEventListener('keydown', pressByKey, true);
  document.addEventListener('keydown', moveInGroups, true);
  return () => {
    stop();
    document.removeEventListener('keydown', moveInGroups, true);
    document.removeEventListener('keydown', pressByKey, true);
  };
}

function pressByKey(event: KeyboardEvent) {
  const target = event.target as HTMLElement;
  const role = target.getAttribute?.('role') ?? '';
  const isPress =
    (event.key === ' ' && PRESSED_BY_SPACE.includes(role)) ||
    (event.key === 'Enter' && role === 'link' && target.tagName !== 'A');
  if (!isPress) return;
  event.preventDefault();
  if (!event.repeat) target.click();
}

/** A button can't be pressed while it is busy, so the browser takes the keyboard from it. Afterwards it gets it back. */
function returnToBusyButton(): () => void {
  let last: EventTarget | null = null;
  const note = ({ type, target }: Event) => {
    last = type === 'focusin' ? target : null;
  };
  const changes = new MutationObserver((list) => {
    const ready = list.find(({ target }) => target === last)?.target as HTMLButtonElement | undefined;
    if (ready?.disabled === false && document.activeElement === document.body) {
      ready.focus({ preventScroll: true });
    }
  });
  changes.observe(document.body, { subtree: true, attributes: true, attributeFilter: ['disabled'] });
  document.addEventListener('focusin', note);
  document.addEventListener('pointerdown', note, true);
  return () => {
    changes.disconnect();
    document.removeEventListener('focusin', note);
    document.removeEventListener('pointerdown', note, true);
  };
}
