import { AppState } from 'react-native';

export const inForeground = () => AppState.currentState === 'active';

/** Tells each time the app comes to the front or leaves it. Returns the function that stops it. */
export function onForegroundChange(listener: (front: boolean) => void): () => void {
  let last = inForeground();
  const subscription = AppState.addEventListener('change', () => {
    const front = inForeground();
    if (front === last) return;
    last = front;
    listener(front);
  });
  // Outside a browser page react-native-web gives no subscription.
  return () => subscription?.remove();
}

/** Settles as soon as the app is in front, at once when it is already. */
export function untilForeground(): Promise<void> {
  return new Promise((resolve) => {
    if (inForeground()) return resolve();
    const stop = onForegroundChange((front) => {
      if (!front) return;
      stop();
      resolve();
    });
  });
}
