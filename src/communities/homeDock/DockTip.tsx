import { useEffect } from 'react';
import { create } from 'zustand';
import { once } from '@/core/once';
import { prefs } from '@/core/storage';
import { useCx } from '@/core/stores/constellations';
import { ThemeOverride } from '@/ui/theme';
import { useHomeDock } from './homeDock';
import { TipBubble } from './TipBubble';

const TIP = 'tips.dock';

/** Whether the phone's users are done with the tip. Missing until it was looked up. */
const useTip = create<{ done?: boolean }>()(() => ({}));

const lookUp = once(async () => {
  const wasDone = await prefs.get(TIP, false);
  useTip.setState(({ done }) => ({ done: done ?? wasDone }));
});

function finish() {
  useTip.setState({ done: true });
  prefs.set(TIP, true);
}

/** Tells once how the dock of constellations opens: until somebody says so, or has opened it. */
export function DockTip() {
  const isNew = useTip((s) => s.done === false);
  const hasCards = useCx((s) => s.cards.length > 0);
  const isOpen = useHomeDock((s) => s.open !== null);
  useEffect(lookUp, []);
  useEffect(() => {
    if (isNew && isOpen) finish();
  }, [isNew, isOpen]);
  const isShown = isNew && hasCards && !isOpen;
  return (
    isShown && (
      <ThemeOverride mode="night">
        <TipBubble onDone={finish} />
      </ThemeOverride>
    )
  );
}
