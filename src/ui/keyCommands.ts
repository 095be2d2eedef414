import { useEffect, useLayoutEffect, useRef } from 'react';
import { hasKeyCommands, onNativeEvent, setKeyCommands } from '@/core/device/native';
import { once } from '@/core/once';
import type { KeyCommandId } from '@/rules/shortcuts';

type Binding = { id: KeyCommandId; priority: number; run: () => void };

/** In the order in which they were registered. */
let bindings: Binding[] = [];

/**
 * Answers a command of the hardware keyboard while it is enabled. Of several answers the highest priority counts,
 * and among equals the newest: -1 for the whole app, 0 for a screen, 10 for what lies above the screens.
 */
export function useKeyCommand(id: KeyCommandId, handler: () => void, enabled = true, priority = 0) {
  const newest = useRef(handler);
  useLayoutEffect(() => {
    newest.current = handler;
  });
  useEffect(() => {
    if (!enabled || !hasKeyCommands()) return;
    const binding: Binding = { id, priority, run: () => newest.current() };
    bindings = [...bindings, binding];
    tellSoon();
    return () => {
      bindings = bindings.filter((other) => other !== binding);
      tellSoon();
    };
  }, [id, enabled, priority]);
}

/** False when nobody answers. */
export function runKeyCommand(id: string): boolean {
  const answers = bindings.filter((binding) => binding.id === id).sort((a, b) => a.priority - b.priority);
  const winner = answers.at(-1);
  winner?.run();
  return winner !== undefined;
}

let isTelling = false;
let told = '';

/** One screen that opens registers and removes several: the phone hears of the outcome only. */
function tellSoon() {
  if (isTelling) return;
  isTelling = true;
  Promise.resolve().then(() => {
    isTelling = false;
    const ids = [...new Set(bindings.map(({ id }) => id))].sort();
    if (ids.join() === told) return;
    told = ids.join();
    setKeyCommands(ids);
  });
}

export const startKeyCommands = once(() =>
  onNativeEvent('keyCommand', ({ id }) => {
    if (id) runKeyCommand(id);
  }),
);
