/** With a mouse, a drag ends in a click on what was dragged. */
export const hasTouchScreen = globalThis.navigator?.maxTouchPoints > 0;
