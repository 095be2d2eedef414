import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSession } from '@/core/session';
import { useRestricted } from '@/core/stores/account';
import { InviteLinkSettings } from '@/friends/InviteLinkSettings';
import { openGames, openSettingsPage, openYear } from '@/navigation';
import { SectionLabel } from '@/ui/controls';
import { column, useTabTip } from '@/ui/layout';
import { confirm } from '@/ui/overlays';
import { MOD, openShortcutSheet, showShortcutsInSettings } from '@/ui/shortcutSheet';
import { TabTitle } from '@/ui/TabTitle';
import { useTheme } from '@/ui/theme';
import { Appearance } from './Appearance';
import { logOut } from './logOut';
import { MyCard } from './MyCard';
import { Privacy } from './Privacy';
import { SettingsRow } from './SettingsRow';
import { SettingsSection } from './SettingsSection';

/** Everything that the user can set, and the way to each page of it. */
export function Settings() {
  const { c } = useTheme();
  const { top } = useSafeAreaInsets();
  const user = useSession((s) => s.user);
  const isRestricted = useRestricted();
  const tip = useTabTip((s) => s.height);
  if (!user) return null;
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={{ backgroundColor: c.bg }}
      contentContainerStyle={[column, { paddingTop: top + 12, paddingBottom: 24 + tip }]}
    >
      <View style={styles.title}>
        <TabTitle title="Settings" />
      </View>
      <MyCard user={user} />
      <Appearance />
      {!isRestricted && (
        <View>
          <SectionLabel>Friends</SectionLabel>
          <InviteLinkSettings />
        </View>
      )}
      <SettingsSection title="Notifications & sounds">
        <SettingsRow
          icon="bell"
          label="Notifications"
          detail="Messages, friend requests and calls"
          onPress={() => openSettingsPage('/settings/notifications')}
        />
      </SettingsSection>
      <Privacy />
      <Fun />
      <Account />
    </ScrollView>
  );
}

const Fun = () => (
  <SettingsSection title="Fun">
    <SettingsRow
      icon="sparkles"
      label="Year in Quivel"
      detail="Your year on Quivel: friends, glows, calls, emoji"
      onPress={openYear}
    />
    <SettingsRow
      icon="gamepad"
      label="My games"
      detail="Your playtime, favorites and who sees them"
      onPress={() => openGames('me')}
    />
  </SettingsSection>
);

const Account = () => (
  <SettingsSection title="Account">
    <SettingsRow
      icon="user"
      label="Account"
      detail="Email, password, devices, delete account"
      onPress={() => openSettingsPage('/settings/account')}
    />
    <SettingsRow
      icon="live"
      label="Connections"
      detail="Twitch, Kick and Steam: live alerts and My games"
      onPress={() => openSettingsPage('/settings/connections')}
    />
    <SettingsRow
      icon="link"
      label="Apps & game servers"
      detail="Sign in with Quivel, linked game servers"
      onPress={() => openSettingsPage('/settings/connected-apps')}
    />
    {showShortcutsInSettings() && (
      <SettingsRow
        icon="key"
        label="Keyboard shortcuts"
        detail={`${MOD}K to find a chat, ${MOD}/ for the full list`}
        onPress={openShortcutSheet}
      />
    )}
    <SettingsRow icon="info" label="About Quivel" onPress={() => openSettingsPage('/settings/about')} />
    <SettingsRow icon="logout" label="Log out" danger onPress={askToLogOut} />
  </SettingsSection>
);

async function askToLogOut() {
  const sure = await confirm({
    title: 'Log out of Quivel?',
    message: "You'll stop getting notifications on this phone.",
    confirmLabel: 'Log out',
  });
  if (sure) await logOut();
}

const styles = StyleSheet.create({
  title: { paddingHorizontal: 16, paddingBottom: 12 },
});
