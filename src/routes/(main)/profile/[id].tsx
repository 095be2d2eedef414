import { useLocalSearchParams } from 'expo-router';
import { ProfileSheet } from '@/friends/card/ProfileSheet';
import { Later } from '@/ui/Later';

const load = () => import('@/friends/card/ProfileCard');

export default function ProfileRoute() {
  const { id, invite } = useLocalSearchParams<{ id: string; invite?: string }>();
  return (
    <ProfileSheet>
      <Later load={load}>{({ ProfileCard }) => <ProfileCard userId={id} invite={invite} />}</Later>
    </ProfileSheet>
  );
}
