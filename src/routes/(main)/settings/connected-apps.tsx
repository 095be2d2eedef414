import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/settings/apps/ConnectedApps');

export default function ConnectedAppsRoute() {
  const { linked } = useLocalSearchParams<{ linked?: string }>();
  return (
    <Later load={load} title="Apps & game servers">
      {({ ConnectedApps }) => <ConnectedApps linked={linked} />}
    </Later>
  );
}
