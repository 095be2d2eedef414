import type { ViewProps } from 'react-native';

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
    const first = here.querySelector<HTMLElement>('[role=toolbar] [role=button]');
    if (event.target !== field) {
      // The letter arrives in the field, which has the keyboard by then.
      if (event.key.length === 1 && event.key !== ' ') field?.focus();
    } else if (event.key === 'ArrowDown' || event.key === 'Enter') {
      event.preventDefault();
      if (event.key === 'Enter') first?.click();
      else first?.focus();
    }
  },
} as ViewProps;
