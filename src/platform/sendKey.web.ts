import type { TextInputProps } from 'react-native';
import { hasTouchScreen } from './touchScreen';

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
