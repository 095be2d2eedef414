import type { ButtonTextProps } from './buttonTextProps';

/**
 * A piece of text that is a button. React Native's `Text` would become a real one, which is a block: it can't break
 * where its line ends. What lies around it must take neither its clicks nor its keys.
 */
export const ButtonText = ({ children, label, color, background, onPress }: ButtonTextProps) => (
  // biome-ignore lint/a11y/useSemanticElements: see above
  <span
    role="button"
    tabIndex={0}
    aria-label={label}
    style={{ color, backgroundColor: background, cursor: 'pointer' }}
    onClick={(event) => {
      event.stopPropagation();
      onPress();
    }}
    onKeyDown={(event) => {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      event.stopPropagation();
      onPress();
    }}
  >
    {children}
  </span>
);
