/**
 * Taken as given here; the browser build counts touch points instead.
 */
export const hasTouchScreen = true;
