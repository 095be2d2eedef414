/*
 * Listens for no keys: `act` is never called, and the returned cleanup does nothing.
 */
import type { PlayerAction } from './playerKeysTypes';

export const onPlayerKeys =
  (_act: (action: PlayerAction) => void): (() => void) =>
  () => {};
