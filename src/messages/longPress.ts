/** For everything in a message that can be pressed: holding it opens the message's actions. */
export const LONG_PRESS_MS = 300;
