/*
 * Hands loadSettings to Later and draws the SoundPicker it yields, whose kind is undefined when
 * the address has none.
 */
import { useLocalSearchParams } from 'expo-router';
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

export default function SoundRoute() {
  const { kind } = useLocalSearchParams<{ kind?: string }>();
  return (
    <Later load={loadSettings} title="Sound">
      {({ SoundPicker }) => <SoundPicker kind={kind} />}
    </Later>
  );
}
