/** For the beginning of a drag: a mouse that is let go would press what is beneath it, too. */
export function pressNothing(): void {
  const drop = (event: Event) => event.stopPropagation();
  document.addEventListener('click', drop, true);
  document.addEventListener(
    'pointerup',
    () => setTimeout(() => document.removeEventListener('click', drop, true)),
    { capture: true, once: true },
  );
}
