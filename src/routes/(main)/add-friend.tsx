/*
 * Hands the optional `q` from the address to `AddFriend` as its search.
 */
import { useLocalSearchParams } from 'expo-router';
import { AddFriend } from '@/friends/adding/AddFriend';

export default function AddFriendRoute() {
  const { q } = useLocalSearchParams<{ q?: string }>();
  return <AddFriend search={q} />;
}
