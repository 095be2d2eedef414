/*
 * Shows the QR question to somebody who is signed in, and otherwise a way to the login page.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { useSession } from '@/core/session';
import { Button, Notice } from '@/ui/controls';
import { Screen } from '@/ui/Screen';
import { QrLogin } from './QrLogin';

/** Each code gets a screen of its own: no question about one computer may answer for another. */
export function QrLoginRoute({ id }: { id: string }) {
  const isSignedIn = useSession((s) => s.status === 'signedIn');
  // The key mounts a new `QrLogin` for another `id`. Without it, the old state and the used-up
  // `answered` ref would stay, and the new code could be neither loaded afresh nor answered.
  return isSignedIn ? <QrLogin key={id} id={id} /> : <SignedOut />;
}

function SignedOut() {
  const leave = () => router.replace('/login');
  return (
    <Screen title="Sign in on a computer" contentStyle={styles.content} onBack={leave}>
      <Notice tone="info">
        Sign in to Quivel on this phone first, then scan the code on the computer again.
      </Notice>
      <Button label="Go to log in" onPress={leave} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { maxWidth: 480, paddingHorizontal: 24, gap: 18 },
});
