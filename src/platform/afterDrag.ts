/** A finger that has dragged something presses nothing when it's lifted. */
export function pressNothing(): void {}
