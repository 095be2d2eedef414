import { create } from 'zustand';

/**
 * How often the messages on screen have moved by themselves, as others began to write, wrote or stopped. What can't be
 * taken back, as a move in a game or closing a poll, stands in `Settled` at this: a press just then was meant for what
 * had been under the finger.
 */
export const useShifts = create<number>()(() => 0);
