import { NavigationBar } from 'expo-navigation-bar';
import { StatusBar } from 'expo-status-bar';
import type { SystemBarsProps } from './systemBarsProps';

/** The phone's own bars above and below the app, which are drawn over it. Of several, the newest one decides. */
export const SystemBars = ({ ink, onlyAbove }: SystemBarsProps) => (
  <>
    <StatusBar style={ink} />
    {/* Unless it's told at once that it's shown, it asks for that as the app's window closes, and fails. */}
    {!onlyAbove && <NavigationBar hidden={false} style={ink} />}
  </>
);
