import { useLocalSearchParams } from 'expo-router';
import { Later } from '@/ui/Later';

const load = () => import('@/settings/SoundPicker');

export default function SoundRoute() {
  const { kind } = useLocalSearchParams<{ kind?: string }>();
  return (
    <Later load={load} title="Sound">
      {({ SoundPicker }) => <SoundPicker kind={kind} />}
    </Later>
  );
}
