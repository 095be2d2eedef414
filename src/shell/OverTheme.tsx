import type { ReactNode } from 'react';
import { useCx } from '@/core/stores/constellations';
import { ThemeOverride } from '@/ui/theme';

/** What lies over the night side is as dark as that. */
export function OverTheme({ children }: { children: ReactNode }) {
  const isNight = useCx((s) => s.front);
  return <ThemeOverride mode={isNight ? 'night' : undefined}>{children}</ThemeOverride>;
}
