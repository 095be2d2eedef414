/** Only a browser needs help with the space key. */
export function pressOnSpace(): () => void {
  return () => {};
}
