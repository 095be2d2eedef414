const SECOND_TAP_MS = 350;

let goneAt = 0;

/** A send button was tapped, or left. */
export function sendIsOver(): void {
  goneAt = Date.now();
}

/** Whatever has taken a send button's place asks: the second tap of two is still meant for that. */
export const isMeantForSend = () => Date.now() - goneAt < SECOND_TAP_MS;
