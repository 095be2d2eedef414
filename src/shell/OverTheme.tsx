import type { ReactNode } from 'react';
import { useCx } from '@/core/stores/constellations';
import { useIsWithin } from '@/ui/front';
import { ThemeOverride } from '@/ui/theme';

/** What lies over the night side, or over a call, is as dark as that. */
export function OverTheme({ children }: { children: ReactNode }) {
  const isNight = useCx((s) => s.front);
  const isCall = useIsWithin('/call');
  return <ThemeOverride mode={isNight ? 'night' : isCall ? 'dark' : undefined}>{children}</ThemeOverride>;
}
