/**
 * A long press opens a menu under the finger, and when that is lifted the browser clicks there: on the backdrop,
 * which would close the menu again. What was touched first is covered by then, so that tap is over.
 */
export function ignoreStrayTaps(): () => void {
  const lifted = (event: TouchEvent) => {
    if (event.cancelable && (event.target as Element).closest('[inert]')) event.preventDefault();
  };
  document.addEventListener('touchend', lifted, { passive: false });
  return () => document.removeEventListener('touchend', lifted);
}
