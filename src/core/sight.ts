import { inForeground } from '@/platform/foreground';

let isCovered = false;

/** Something lies over the screens, as a sheet, a photo or an incoming call, or no longer does. */
export function coverScreens(covered: boolean): void {
  isCovered = covered;
}

/** Whoever looks at a chat reads what comes there, but only then: a lantern fades for good. */
export const seesScreens = (): boolean => inForeground() && !isCovered;
