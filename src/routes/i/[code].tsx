/*
 * Shows FriendLinkScreen for the code in the address.
 */
import { useLocalSearchParams } from 'expo-router';
import { FriendLinkScreen } from '@/friends/adding/FriendLinkScreen';

export default function FriendLinkRoute() {
  const { code } = useLocalSearchParams<{ code: string }>();
  // The key makes another code mount a fresh screen without the last one's state.
  return <FriendLinkScreen key={code} code={code} />;
}
