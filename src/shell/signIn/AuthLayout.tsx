/*
 * Stacks the sign-in screens without a header, sliding each in from the right over the theme's
 * background, inside onlyInFront's layout.
 */
import { Stack } from '@/platform/Stack';
import { onlyInFront } from '@/ui/Reachable';
import { useTheme } from '@/ui/theme';

export function AuthLayout() {
  const { c } = useTheme();
  return (
    <Stack
      screenLayout={onlyInFront}
      screenOptions={{
        headerShown: false,
        animation: 'slide_from_right',
        contentStyle: { backgroundColor: c.bg },
      }}
    />
  );
}
