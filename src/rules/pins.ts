/** Pinned messages in one chat. */
export const PINS_MAX = 50;
