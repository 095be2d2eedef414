/*
 * Puts together the account screen: whose account it is, how to sign in, the second step, the
 * devices and the ways out. One state says which sheet is open, so there's at most one; the
 * sections ask for a sheet through callbacks, and the sheet ends itself through `onClose`. The
 * lower sections wait until the requests for two-step sign-in and devices are answered, while the
 * upper ones show at once what the stores hold.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { longDate } from '@/core/format';
import type { SessionUser } from '@/core/records';
import { useSession } from '@/core/session';
import { refreshAccount, useAccount, useRestricted } from '@/core/stores/account';
import { useFresh } from '@/core/useFresh';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Screen } from '@/ui/Screen';
import { logOut } from '../logOut';
import { SettingsRow } from '../SettingsRow';
import { SettingsSection } from '../SettingsSection';
import { TwoStepSection } from '../twoStep/TwoStepSection';
import { useTwoStep } from '../twoStep/twoStep';
import { useAnswered } from '../useAnswered';
import { ChangeEmail } from './ChangeEmail';
import { ChangePassword } from './ChangePassword';
import { DeleteAccount } from './DeleteAccount';
import { Devices, useDevices } from './Devices';
import { SignIn } from './SignIn';

/**
 * Its keys are the values `open` may take. A sheet added here gets `onClose` and nothing else.
 */
const SHEETS = { email: ChangeEmail, password: ChangePassword, delete: DeleteAccount };

/** How one signs in, where one is, and the ways out. */
export function Account() {
  const user = useSession((s) => s.user);
  const isRestricted = useRestricted();
  const [open, setOpen] = useState<keyof typeof SHEETS | null>(null);
  useFresh(refreshAccount);
  // A failed request has to count as an answer, too: "Log out" stands below this and must be in
  // reach without a connection, as the test expects.
  const isHere = useAnswered(useTwoStep(), useDevices());
  // Stands after the hooks, because React needs the same ones in the same order at each render,
  // with a user or without.
  if (!user) return null;
  // The component itself, or null. It's mounted only while open, so a password typed into a sheet
  // is gone when it closes, and the next one starts empty.
  const Sheet = open && SHEETS[open];
  return (
    <Screen title="Account">
      <Whose user={user} />
      <SignIn onChangeEmail={() => setOpen('email')} onChangePassword={() => setOpen('password')} />
      {isHere && (
        <>
          <TwoStepSection restricted={isRestricted} />
          <Devices />
          <DangerZone isRestricted={isRestricted} onDelete={() => setOpen('delete')} />
        </>
      )}
      {Sheet && <Sheet onClose={() => setOpen(null)} />}
    </Screen>
  );
}

type DangerProps = { isRestricted: boolean; onDelete: () => void };

/**
 * Logging out stays open to a restricted account; only the deletion gives way to a note. That note
 * speaks of the email too, whose rows SignIn leaves out for such an account.
 */
const DangerZone = ({ isRestricted, onDelete }: DangerProps) => (
  <SettingsSection title="Danger zone">
    <SettingsRow icon="logout" label="Log out" onPress={logOut} />
    {isRestricted ? (
      <Text size={14} tone="muted" style={styles.note}>
        Your account is managed by your family, so they take care of changing your email or deleting the
        account.
      </Text>
    ) : (
      <SettingsRow
        danger
        icon="trash"
        label="Delete account"
        detail="Hidden right away, removed for good after 30 days"
        onPress={onDelete}
      />
    )}
  </SettingsSection>
);

function Whose({ user }: { user: SessionUser }) {
  // Missing until the account has been loaded. The line then ends after "Usernames are permanent".
  const createdAt = useAccount((s) => s.account?.createdAt);
  return (
    <View style={styles.header}>
      <Avatar user={user} size={56} />
      <View style={styles.name}>
        <Text size={18} weight="bold">
          @{user.username}
        </Text>
        <Text size={14} tone="muted">
          Usernames are permanent{createdAt && ` · Joined ${longDate(createdAt)}`}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 20, paddingVertical: 8 },
  name: { flex: 1, gap: 2 },
  note: { paddingHorizontal: 20, paddingVertical: 10, lineHeight: 20 },
});
