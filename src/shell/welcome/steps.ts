/** The step that only says so. */
export const WELCOMED = 4;
