import { StyleSheet, View } from 'react-native';
import type { OnlineAlertsMode } from '@/core/records';
import { type PhonePrefs, setPhonePref, usePhonePrefs } from '@/core/stores/phonePrefs';
import { refreshPrivacy, usePrivacy } from '@/core/stores/privacy';
import { useFresh } from '@/core/useFresh';
import { openSoundPicker } from '@/navigation';
import { phoneConstellationSound, phoneMessageSound, phoneRingtone } from '@/rules';
import { Notice } from '@/ui/controls';
import { Screen } from '@/ui/Screen';
import { changeFullScreenCalls, changeNotifications, readPermissions, usePermissions } from './permissions';
import { QuietHoursSection } from './QuietHoursSection';
import { SettingsRow } from './SettingsRow';
import { SettingsNote, SettingsSection } from './SettingsSection';
import { savePrivacy } from './savePrivacy';

/** Everything that decides how the user hears of something. */
export function NotificationSettings() {
  const { notifications } = usePermissions();
  useFresh(readPermissions);
  return (
    <Screen title="Notifications">
      {notifications === 'denied' && (
        <View style={styles.notice}>
          <Notice tone="info">
            Android has notifications turned off for Quivel. Turn them on in Android Settings to get messages
            and calls.
          </Notice>
        </View>
      )}
      <ThisPhone isDenied={notifications === 'denied'} />
      <FriendsOnline />
      <QuietHoursSection />
      <Sounds />
      <Calls />
    </Screen>
  );
}

type Switch = {
  [Name in keyof PhonePrefs]: PhonePrefs[Name] extends boolean ? Name : never;
}[keyof PhonePrefs];

function ThisPhone({ isDenied }: { isDenied: boolean }) {
  const notifications = usePhonePrefs((s) => s.notifications);
  return (
    <SettingsSection title="This phone">
      <PhoneSwitch
        pref="notifications"
        label="Notifications on this phone"
        detail="Messages, friend requests and calls"
      />
      <PhoneSwitch
        pref="preview"
        label="Show message preview"
        detail={'Off: "New message" instead of the text'}
        disabled={!notifications}
      />
      {isDenied && <SettingsRow label="Open Android notification settings" onPress={changeNotifications} />}
    </SettingsSection>
  );
}

type PhoneSwitchProps = { pref: Switch; label: string; detail?: string; disabled?: boolean };

/** It stays on this phone. */
function PhoneSwitch({ pref, ...row }: PhoneSwitchProps) {
  const value = usePhonePrefs((s) => s[pref]);
  return <SettingsRow {...row} toggle={{ value, onChange: (on) => setPhonePref(pref, on) }} />;
}

const MODES: { mode: OnlineAlertsMode; label: string; detail?: string }[] = [
  { mode: 'all', label: 'All friends' },
  {
    mode: 'selected',
    label: 'Selected friends',
    detail: 'Tap the bell on a friend’s profile to pick them.',
  },
  { mode: 'none', label: 'None' },
];

/** An older server knows only on and off. */
function FriendsOnline() {
  const { onlineAlerts, onlineAlertsMode } = usePrivacy();
  useFresh(refreshPrivacy);
  if (onlineAlertsMode) {
    return (
      <SettingsSection title="Friends coming online" oneOf>
        {MODES.map(({ mode, label, detail }) => (
          <SettingsRow
            key={mode}
            label={label}
            detail={mode === onlineAlertsMode ? detail : undefined}
            selected={mode === onlineAlertsMode}
            onPress={() => savePrivacy({ onlineAlertsMode: mode })}
          />
        ))}
      </SettingsSection>
    );
  }
  if (typeof onlineAlerts !== 'boolean') return null;
  return (
    <SettingsSection title="Friends">
      <SettingsRow
        label="Friends coming online"
        detail="Pick who with the bell on their profile (everyone's off until you do). On every device."
        toggle={{ value: onlineAlerts, onChange: (on) => savePrivacy({ onlineAlerts: on }) }}
      />
    </SettingsSection>
  );
}

function Sounds() {
  const { messageSound, constellationSound, ringtone } = usePhonePrefs();
  return (
    <SettingsSection title="Sounds">
      <PhoneSwitch pref="sounds" label="Sounds in Quivel" detail="Message sound while the app is open" />
      <PhoneSwitch pref="vibrate" label="Vibrate" />
      <PhoneSwitch
        pref="hops"
        label="Hop when someone messages you"
        detail="Their picture hops once in your chats and on the dock"
      />
      <SettingsRow
        label="Message sound"
        value={phoneMessageSound(messageSound).label}
        onPress={() => openSoundPicker('message')}
      />
      <SettingsRow
        label="Constellation sound"
        value={phoneConstellationSound(constellationSound).label}
        onPress={() => openSoundPicker('constellation')}
      />
      <SettingsRow
        label="Ringtone"
        value={phoneRingtone(ringtone).label}
        onPress={() => openSoundPicker('ringtone')}
      />
      <SettingsNote>
        In Do not disturb you get no message notifications; calls still show, silently. Muted chats only
        notify you when someone @mentions you.
      </SettingsNote>
    </SettingsSection>
  );
}

function Calls() {
  const allowed = usePermissions((s) => s.fullScreenCalls);
  return (
    <SettingsSection title="Calls">
      <SettingsRow
        label="Full-screen incoming calls"
        detail="Lets Quivel ring on your lock screen"
        value={allowed === undefined ? '' : allowed ? 'Allowed' : 'Off'}
        onPress={changeFullScreenCalls}
      />
    </SettingsSection>
  );
}

const styles = StyleSheet.create({ notice: { paddingHorizontal: 20, paddingTop: 4 } });
