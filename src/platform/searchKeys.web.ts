import type { ViewProps } from 'react-native';

const FOUND = '[role=toolbar] [role=button]';

/** What is there before the search is done answers what was typed before. */
function takeFirst(here: HTMLElement, field: HTMLInputElement, asked = field.value) {
  if (!here.isConnected || field.value !== asked) return;
  if (!here.querySelector('[role=toolbar][aria-busy=true]')) here.querySelector<HTMLElement>(FOUND)?.click();
  else requestAnimationFrame(() => takeFirst(here, field, asked));
}

/**
 * For a search field with what it finds in a toolbar below: whatever is typed there goes into the field, and in the
 * field the arrow leads down to what was found, of which Return takes the first.
 */
export const searchKeys = {
  // On the way down: text fields let no key come up again.
  onKeyDownCapture(event: KeyboardEvent) {
    if (event.altKey || event.ctrlKey || event.metaKey || event.isComposing) return;
    const here = event.currentTarget as HTMLElement;
    const field = here.querySelector('input');
    if (!field) return;
    if (event.target !== field) {
      // The letter arrives in the field, which has the keyboard by then.
      if (event.key.length === 1 && event.key !== ' ') field.focus();
    } else if (event.key === 'ArrowDown' || event.key === 'Enter') {
      event.preventDefault();
      if (event.key === 'Enter') takeFirst(here, field);
      else here.querySelector<HTMLElement>(FOUND)?.focus();
    }
  },
} as ViewProps;
