import { createStore } from 'zustand';
import { serverNow } from '@/core/serverTime';
import { dayLabel } from '@/rules';

const STAYS_MS = 1200;

type Dated = { message: { createdAt: string } };

export type ShownDay = {
  label: string | null;
  scrolling: boolean;
  /** Whether there ever was a reason to show it. */
  wasScrolled: boolean;
};

/**
 * Names the day of the topmost message while the reader scrolls, and for a moment afterwards. Only the pill itself
 * reads `shown`: another day doesn't draw the list again.
 */
export function makeDayPill() {
  const shown = createStore<ShownDay>()(() => ({ label: null, scrolling: false, wasScrolled: false }));
  let timer: ReturnType<typeof setTimeout> | undefined;
  let held = false;

  const hideSoon = () => {
    clearTimeout(timer);
    if (!held) timer = setTimeout(() => shown.setState({ scrolling: false }), STAYS_MS);
  };
  const begin = () => {
    shown.setState({ scrolling: true, wasScrolled: true });
    hideSoon();
  };

  return {
    shown,
    /** A scroll event that no finger caused shows nothing, but a pill that is there stays until the list rests. */
    onScroll: () => {
      if (shown.getState().scrolling) hideSoon();
    },
    onFirstVisible: ({ message }: Dated) => {
      const label = dayLabel(message.createdAt, serverNow());
      if (label !== shown.getState().label) shown.setState({ label });
    },
    listProps: {
      onUserScroll: begin,
      onScrollBeginDrag: () => {
        held = true;
        begin();
      },
      onScrollEndDrag: () => {
        held = false;
        hideSoon();
      },
    },
  };
}
