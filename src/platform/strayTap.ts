/** Only a browser clicks what has come up under a resting finger. */
export function ignoreStrayTaps(): () => void {
  return () => {};
}
