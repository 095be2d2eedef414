/*
 * Sends a signed-in session to the chats and any other status to the login.
 */
import { Redirect } from 'expo-router';
import { useSession } from '@/core/session';

export default function Start() {
  const signedIn = useSession((s) => s.status === 'signedIn');
  return <Redirect href={signedIn ? '/chats' : '/login'} />;
}
