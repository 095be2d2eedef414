import type { TextInputProps } from 'react-native';

export const hasChoiceKeys = true;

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
      const field = event.target as unknown as HTMLElement;
      requestAnimationFrame(() => {
        const chosen = document.getElementById(field.getAttribute('aria-activedescendant') ?? '');
        chosen?.scrollIntoView({ block: 'nearest' });
      });
    },
  }) as TextInputProps;
