import type { PlayerAction } from './playerKeysTypes';

const ACTIONS: Record<string, PlayerAction> = {
  ' ': 'playOrPause',
  k: 'playOrPause',
  ArrowLeft: 'back',
  j: 'back',
  ArrowRight: 'forward',
  l: 'forward',
};

/** For a video that fills the window, the keys that every player has. A button goes on being pressed by Space. */
export function onPlayerKeys(act: (action: PlayerAction) => void) {
  const pressed = ({ key, target, altKey, ctrlKey, metaKey, repeat }: KeyboardEvent) => {
    const action = ACTIONS[key];
    const isTaken = key === ' ' && (target as Element).closest('button, [role=button]');
    if (action && !isTaken && !altKey && !ctrlKey && !metaKey && !repeat) act(action);
  };
  window.addEventListener('keydown', pressed);
  return () => window.removeEventListener('keydown', pressed);
}
