import type { AccessibilityProps, TextInputProps, TextStyle, View, ViewProps, ViewStyle } from 'react-native';
import { hasTouchScreen } from './touchScreen';

/**
 * Ties a field to the text that stands by it, drawn with `id` as its `nativeID`: what is wrong with the field, or what
 * it takes.
 */
export const described = (id: string, text?: string | null, isWrong?: boolean) =>
  (text ? { 'aria-describedby': id, 'aria-invalid': isWrong || undefined } : {}) as AccessibilityProps;

/** The colour of a text field's caret. */
export const fieldColors = (color: string): TextInputProps => ({ selectionColor: color });

export const growingField = { fieldSizing: 'content' } as TextStyle;

/** Cuts a long placeholder, which would wrap. */
export const oneLine = (_line: number, _gap: number) =>
  ({ whiteSpace: 'nowrap', overflow: 'hidden', textOverflow: 'ellipsis' }) as TextStyle;

/** A text field that something else covers for a while. It isn't seen, and no key reaches it. */
export const coveredField = { visibility: 'hidden' } as ViewStyle;

/** Whoever writes at a computer sends with Return, and begins a new line with Shift and Return. */
export const sendKey = (send: () => void): TextInputProps =>
  hasTouchScreen
    ? {}
    : {
        onKeyPress(event) {
          const { key, shiftKey, isComposing, repeat } = event.nativeEvent as unknown as KeyboardEvent;
          if (key !== 'Enter' || shiftKey || isComposing) return;
          event.preventDefault();
          if (!repeat) send();
        },
      };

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

export const hasChoiceKeys = true;

/** For the row that is chosen, which may be further down. */
export const scrollTo = (row: View | null) =>
  (row as unknown as HTMLElement | null)?.scrollIntoView({ block: 'nearest' });

/**
 * For a text field with a list of suggestions: while one of them is chosen, the arrows choose another and Return takes
 * it. The keyboard stays in the field.
 */
export const choiceKeys = (
  listId: string,
  chosenId: string | undefined,
  move: (by: 1 | -1) => void,
  take: () => void,
) =>
  (chosenId && {
    'aria-autocomplete': 'list',
    'aria-controls': listId,
    'aria-activedescendant': chosenId,
    onKeyPress(event) {
      const { key, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
      if (shiftKey || isComposing || !['ArrowDown', 'ArrowUp', 'Enter'].includes(key)) return;
      event.preventDefault();
      if (key === 'Enter') return take();
      move(key === 'ArrowDown' ? 1 : -1);
    },
  }) as TextInputProps;
