import { inForeground } from '@/platform/foreground';

const covers = new Set<object>();

/** Something lies over the chat on screen, as a sheet, a photo or an incoming call, until the answer is called. */
export function coverChat(): () => void {
  const cover = {};
  covers.add(cover);
  return () => {
    covers.delete(cover);
  };
}

/** Whoever looks at a chat reads what comes there, but only then: a lantern fades for good. */
export const seesChat = (): boolean => inForeground() && covers.size === 0;
