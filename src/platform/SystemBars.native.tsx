import { requireOptionalNativeModule } from 'expo';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useRef } from 'react';
import { inForeground, onForegroundChange } from './foreground';
import type { SystemBarsProps } from './systemBarsProps';

/** The phone's own bars above and below the app, which are drawn over it. Of several, the newest one decides. */
export const SystemBars = ({ ink, onlyAbove }: SystemBarsProps) => (
  <>
    <StatusBar style={ink} />
    {!onlyAbove && <NavigationBar ink={ink} />}
  </>
);

type Ink = SystemBarsProps['ink'];

/**
 * The native side of expo-navigation-bar. Its own component asks only for what changes: a window that the phone opens
 * while the app's code runs on, for a notification, would keep white buttons on white.
 */
const below = requireOptionalNativeModule<{ setStyle(ink: Ink): Promise<void> }>('ExpoNavigationBar');
const asked: { ink: Ink }[] = [];

async function draw() {
  const newest = asked.at(-1);
  if (!newest || !inForeground()) return;
  try {
    await below?.setStyle(newest.ink);
  } catch {
    // The window has just closed. The next one is drawn as it comes to the front.
  }
}
onForegroundChange(draw);

function NavigationBar({ ink }: { ink: Ink }) {
  const own = useRef({ ink });
  useEffect(() => {
    const mine = own.current;
    asked.push(mine);
    return () => {
      asked.splice(asked.indexOf(mine), 1);
      draw();
    };
  }, []);
  useEffect(() => {
    own.current.ink = ink;
    draw();
  }, [ink]);
  return null;
}
