/*
 * Shows the card of the user in the path inside a `ProfileSheet`, with an optional `invite` from
 * the query.
 */
import { useLocalSearchParams } from 'expo-router';
import { ProfileCard } from '@/friends/card/ProfileCard';
import { ProfileSheet } from '@/friends/card/ProfileSheet';

export default function ProfileRoute() {
  const { id, invite } = useLocalSearchParams<{ id: string; invite?: string }>();
  return (
    <ProfileSheet>
      <ProfileCard userId={id} invite={invite} />
    </ProfileSheet>
  );
}
