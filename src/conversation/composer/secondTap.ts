const SECOND_TAP_MS = 350;

let goneAt = 0;

/** A send button was tapped, or left. */
export function sendIsOver(): void {
  goneAt = Date.now();
}

/** Whatever has taken a send button's place asks: the second tap of two isn't meant for it. */
export const isSecondTap = () => Date.now() - goneAt < SECOND_TAP_MS;
