import { AccessibilityInfo } from 'react-native';

/** Tells whether the phone asks for high text contrast, now and at every change. Gives its remover. */
export function watchHighContrast(tell: (on: boolean) => void): () => void {
  try {
    AccessibilityInfo.isHighTextContrastEnabled?.().then(tell, () => {});
    const listener = AccessibilityInfo.addEventListener('highTextContrastChanged', tell);
    return () => listener.remove();
  } catch {
    return () => {};
  }
}
