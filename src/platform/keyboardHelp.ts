/** Only a browser needs it. */
export function helpKeyboard(): () => void {
  return () => {};
}
