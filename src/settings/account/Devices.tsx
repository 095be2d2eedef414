/*
 * Lists where the account is signed in, and lets one sign out each device but the current one. The
 * list is held under a shared key, through which other code can have it asked for again. Each row
 * asks, sends its request and tells of a failure by itself, and afterwards has the list loaded
 * again; it never takes itself off the list.
 */
import { StyleSheet } from 'react-native';
import { api } from '@/core/api';
import { signOutDevice } from '@/core/api/security';
import { listTime } from '@/core/format';
import { doSurely } from '@/core/lostAnswers';
import type { DeviceSession } from '@/core/records';
import { useServer } from '@/core/serverData';
import { deviceAppName } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Button, Text } from '@/ui/controls';
import { confirm, inform } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { MissingRows } from '../MissingRows';
import { SettingsRow } from '../SettingsRow';
import { SettingsSection } from '../SettingsSection';

/**
 * ChangePassword asks for the list again by this same key. With another one there, the rows would
 * stay as they were.
 */
export const DEVICES = ['devices'];

export const useDevices = () => useServer(DEVICES, api.listSessions);

export function Devices() {
  const devices = useDevices();
  return (
    <SettingsSection title="Devices">
      <Text size={14} tone="muted" style={styles.about}>
        Where you're signed in
      </Text>
      {devices.data?.map((device) => (
        <Device key={device.id} device={device} onGone={devices.reload} />
      ))}
      <MissingRows of={devices} />
    </SettingsSection>
  );
}

function Device({ device, onGone }: { device: DeviceSession; onGone: () => void }) {
  const { current, deviceName, platform, appVersion, online, lastUsedAt } = device;
  // Each row has its own, so signing out one device leaves the buttons of the others free.
  const { busy, run } = useBusy();
  const now = useNow(60_000);
  async function signOut() {
    const sure = await confirm({
      title: `Sign out ${deviceName || 'that device'}?`,
      confirmLabel: 'Sign out',
    });
    if (!sure) return;
    await run(async () => {
      const result = await doSurely(() => signOutDevice(device.id));
      // Runs after a failure, too, so that the rows show what the server holds now.
      onGone();
      // Whoever has left the screen would believe that it's signed out.
      if (!result.ok) inform("Couldn't sign it out", result.message);
    });
  }
  // A current device called "Old phone" reads "This phone · Old phone", and one without a name
  // just "This phone". An empty name counts as none, here and in the question above.
  const name = current
    ? ['This phone', deviceName].filter(Boolean).join(' · ')
    : deviceName || 'Unknown device';
  // Without a version its part is dropped before the joining, so no double dot is left between the
  // app and the time.
  const detail = [
    deviceAppName(platform),
    appVersion && `version ${appVersion}`,
    online ? 'Online now' : `Active ${listTime(lastUsedAt, now)}`,
  ];
  return (
    <SettingsRow
      label={name}
      detail={detail.filter(Boolean).join(' · ')}
      right={
        !current && (
          <Button compact kind="secondary" label="Sign out" about={name} busy={busy} onPress={signOut} />
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  about: { paddingHorizontal: 20, paddingBottom: 4 },
});
