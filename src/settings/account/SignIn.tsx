/*
 * Shows the address with its state and offers what can be done about signing in. All it knows of
 * the email comes from the account store, so a change shows up here once that store is refreshed.
 * Whatever needs a form is passed to the parent through the two callbacks; resending the link and
 * cancelling a change run right here.
 */
import { StyleSheet, View } from 'react-native';
import { cancelEmailChange } from '@/core/api/security';
import { doSurely } from '@/core/lostAnswers';
import { refreshAccount, useAccount, useRestricted } from '@/core/stores/account';
import { BROWSER_APP_HOST } from '@/rules/hosts';
import { Text } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { resendConfirm } from '@/ui/resendConfirm';
import { useTheme } from '@/ui/theme';
import { useBusy } from '@/ui/useBusy';
import { SettingsRow } from '../SettingsRow';
import { SettingsSection } from '../SettingsSection';

type Props = { onChangeEmail: () => void; onChangePassword: () => void };

/** With what one signs in: the address, the password, or this phone. */
export function SignIn({ onChangeEmail, onChangePassword }: Props) {
  // Missing until it has been loaded: the email row then shows "…" and no pill. The row for
  // resending asks for exactly false, so that an unknown state isn't taken for an unconfirmed
  // address.
  const account = useAccount((s) => s.account);
  const isRestricted = useRestricted();
  const { run } = useBusy();
  // Does two things: it ends the line with the address, and being empty or not it decides between
  // "Change email" and "Cancel email change".
  const waiting = account?.pendingEmail ? ` · waiting for you to confirm ${account.pendingEmail}` : '';
  return (
    <SettingsSection title="Sign-in">
      <SettingsRow
        icon="mail"
        label="Email"
        detail={account ? account.email + waiting : '…'}
        right={account && <Confirmed yes={account.emailVerified} />}
      />
      {account?.emailVerified === false && (
        <SettingsRow icon={null} label="Resend confirm link" onPress={() => run(resendConfirm)} />
      )}
      {!isRestricted &&
        (waiting ? (
          <SettingsRow icon={null} label="Cancel email change" onPress={() => run(cancelChange)} />
        ) : (
          <SettingsRow icon={null} label="Change email" onPress={onChangeEmail} />
        ))}
      <SettingsRow icon="key" label="Change password" onPress={onChangePassword} />
      <SettingsRow
        icon="screen"
        label="Sign in on a computer"
        detail="No password needed: scan a code with this phone"
        onPress={explainComputer}
      />
    </SettingsSection>
  );
}

/**
 * Says the state in words as well as in colour, so that it can be told without seeing the colour.
 */
function Confirmed({ yes }: { yes: boolean }) {
  const { c } = useTheme();
  return (
    <View style={[styles.pill, { backgroundColor: yes ? c.onlineSoft : c.surface2 }]}>
      <Text size={12} weight="bold" tone={yes ? 'online' : 'muted'}>
        {yes ? 'Confirmed' : 'Not confirmed'}
      </Text>
    </View>
  );
}

async function cancelChange() {
  const result = await doSurely(cancelEmailChange);
  // Also after a failure. Once the store has no pending address any more, the row turns back into
  // "Change email".
  refreshAccount();
  if (!result.ok) await inform("Couldn't cancel it", result.message);
}

/**
 * Starts nothing on this phone and only tells the steps. The sign-in begins on the computer and
 * comes here by the link in its code.
 */
const explainComputer = () =>
  inform(
    'Sign in on a computer',
    `On the computer, open Quivel (the app or ${BROWSER_APP_HOST}) and choose Sign in with your phone. Then point this phone's camera at the code on the screen and tap the link. Quivel opens here and asks you to approve.`,
  );

const styles = StyleSheet.create({
  pill: { paddingHorizontal: 10, paddingVertical: 4, borderRadius: 12 },
});
