/*
 * Shows `ConnectedApps` through `loadSettings` and passes on `linked`, which is undefined when the
 * address lacks it.
 */
import { useLocalSearchParams } from 'expo-router';
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

export default function ConnectedAppsRoute() {
  const { linked } = useLocalSearchParams<{ linked?: string }>();
  return (
    <Later load={loadSettings} title="Apps & game servers">
      {({ ConnectedApps }) => <ConnectedApps linked={linked} />}
    </Later>
  );
}
