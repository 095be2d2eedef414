import { useLocalSearchParams } from 'expo-router';
import { loadSettings } from '@/loaders';
import { Later } from '@/ui/Later';

/** Stands outside of the signed-in screens, because a phone's camera leads here whether somebody is signed in or not. */
export default function QrLoginPage() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <Later load={loadSettings} title="Sign in on a computer">
      {({ QrLoginRoute }) => <QrLoginRoute id={id} />}
    </Later>
  );
}
