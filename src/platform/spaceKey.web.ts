const ROLES = ['checkbox', 'switch', 'radio', 'tab', 'option'];

/** Lets the space key press what isn't a plain button too, as every browser does with its own controls. */
export function pressOnSpace(): () => void {
  const pressed = (event: KeyboardEvent) => {
    const target = event.target as HTMLElement;
    if (event.key !== ' ' || !ROLES.includes(target.getAttribute?.('role') ?? '')) return;
    event.preventDefault();
    target.click();
  };
  document.addEventListener('keydown', pressed);
  return () => document.removeEventListener('keydown', pressed);
}
