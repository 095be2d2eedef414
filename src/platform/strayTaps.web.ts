import type { ViewProps } from 'react-native';
import { isStray } from './secondTap';

const buttonAt = (target: EventTarget | null) => (target as Element).closest('[tabindex], button, a');

/** Of the finger or mouse that is down, or was last. */
let touched: Element | null = null;
let isMeant = true;

/** For the view around everything: it takes the taps that are meant for nothing in it, before they press or record. */
export const takesStrayTaps: ViewProps = { onStartShouldSetResponderCapture: () => !isMeant };

/**
 * A browser makes a click of each tap, whatever lies under the finger by then. Ignored is the second tap of two on what
 * the first one brought there, and a tap on what has moved there is for what was touched, as a chat when another one
 * rises. A long press opens a menu: on its backdrop, the lifted finger would close it again.
 */
export function ignoreStrayTaps(): () => void {
  let isMouse = false;
  let first: Element | null = null;
  const touching = (event: PointerEvent) => {
    const { clientX: x, clientY: y, timeStamp: at } = event;
    touched = buttonAt(event.target);
    isMouse = event.pointerType === 'mouse';
    isMeant = isMouse || !event.isPrimary || !isStray({ thing: touched, x, y, at });
  };
  // Two buttons side by side are pressed as quickly by a mouse. It's the browser that knows a double click.
  const pressed = (event: MouseEvent) => {
    if (isMouse && event.detail < 2) first = touched;
    if (isMouse) isMeant = touched === first;
    // It would also select all that is written there.
    if (!isMeant) event.preventDefault();
  };
  const lifted = (event: TouchEvent) => {
    if (event.cancelable && (event.target as Element).closest('[inert]')) event.preventDefault();
  };
  const clicked = (event: MouseEvent) => {
    const { pointerType } = event as PointerEvent;
    const isElsewhere = pointerType === 'touch' && buttonAt(event.target) !== touched;
    // What a key or the app itself has clicked is of no such type.
    if (isMeant ? !isElsewhere : !pointerType) return;
    event.preventDefault();
    event.stopPropagation();
    if (isMeant) touched?.dispatchEvent(new MouseEvent('click', event));
  };
  document.addEventListener('pointerdown', touching, true);
  document.addEventListener('mousedown', pressed, true);
  document.addEventListener('touchend', lifted, { passive: false });
  document.addEventListener('click', clicked, true);
  return () => {
    document.removeEventListener('pointerdown', touching, true);
    document.removeEventListener('mousedown', pressed, true);
    document.removeEventListener('touchend', lifted);
    document.removeEventListener('click', clicked, true);
  };
}
