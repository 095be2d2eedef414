let reasons = 0;

/**
 * Holds an update back, which restarts the app, for as long as something would be broken off or lost: an upload,
 * a typed text, a share sheet or a question of the system, behind which the app only seems to have been left.
 * Returns the function that ends it, to be called once.
 */
export function keepRunning(): () => void {
  reasons++;
  return () => {
    reasons--;
  };
}

export const mayRestart = () => reasons === 0;
