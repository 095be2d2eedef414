/*
 * Shows the game servers and the apps that are connected to the account; a tap on a row leads to
 * unlinking or disconnecting it. Each section has its own request and, through MissingRows, its
 * own place for what went wrong with it. The name from the address is never shown on its word
 * alone: it has to match a server in the loaded list before the notice appears.
 */
import { StyleSheet, View } from 'react-native';
import { openLinkCode } from '@/navigation';
import { useNow } from '@/ui/clocks';
import { Button, Notice } from '@/ui/controls';
import { Screen } from '@/ui/Screen';
import { MissingRows } from '../MissingRows';
import { SettingsRow } from '../SettingsRow';
import { SettingsNote, SettingsSection } from '../SettingsSection';
import { useAnswered } from '../useAnswered';
import { appLine, disconnectApp, serverLine, unlinkServer, useApps, useGameServers } from './apps';

/**
 * What was let in from outside. `linked` names the game server that was linked a moment ago. It stands in an address,
 * which anybody may have written: the list has to know that server, too.
 */
export function ConnectedApps({ linked }: { linked?: string }) {
  // Asked for apart from the apps, so that when one list fails the other still shows its rows.
  const servers = useGameServers();
  // Its `data` is missing until the list has come, so "No apps yet" stands only for a list that
  // came back empty, not for one that failed.
  const apps = useApps();
  // Only the lines of the servers are told by the time; those of the apps do without it.
  const now = useNow(60_000);
  // Holds back the button for a code and the whole section of apps. The servers don't wait for it:
  // their rows appear as soon as their own list is there.
  const isHere = useAnswered(servers, apps);
  // Undefined while the servers are loading, which hides the notice just as false does. The names
  // must be equal to the letter, so "my server" doesn't pass for "My Server". Taking `linked` as
  // it comes would let an address announce a link that was never made.
  const isLinked = servers.data?.some(({ serverName }) => serverName === linked);

  return (
    <Screen title="Apps & game servers">
      <SettingsSection title="Game servers">
        <SettingsNote>
          Servers that let you in with Quivel. Each only sees your Quivel name and your roles in its
          constellation.
        </SettingsNote>
        {isLinked && (
          <View style={styles.inset}>
            <Notice tone="good">{`Linked to ${linked}. Go back to the game: you'll join in a moment.`}</Notice>
          </View>
        )}
        {servers.data?.map((server) => (
          <SettingsRow
            key={server.id}
            icon="gamepad"
            label={server.serverName}
            detail={serverLine(server, now)}
            onPress={() => unlinkServer(server)}
          />
        ))}
        <MissingRows of={servers} text="Couldn't load your game servers." />
        {isHere && (
          <View style={styles.inset}>
            <Button compact kind="secondary" label="Enter a code" onPress={openLinkCode} />
          </View>
        )}
      </SettingsSection>
      {isHere && (
        <SettingsSection title="Apps">
          <SettingsNote>
            Sites and apps you signed in to with Quivel. They never see your messages, friends or password.
          </SettingsNote>
          {apps.data?.length === 0 && (
            <SettingsNote>
              No apps yet. When a site offers “Sign in with Quivel”, it shows up here.
            </SettingsNote>
          )}
          {apps.data?.map((app) => (
            <SettingsRow
              key={app.appId}
              icon="link"
              label={app.firstParty ? `${app.name} · Made by Quivel` : app.name}
              detail={appLine(app)}
              onPress={() => disconnectApp(app)}
            />
          ))}
          <MissingRows of={apps} text={`Couldn't load your apps. ${apps.problem?.message}`} />
          <SettingsNote>Tap an app to disconnect it, or a game server to unlink it.</SettingsNote>
        </SettingsSection>
      )}
    </Screen>
  );
}

/**
 * The same 20 at the sides as the rows and notes have, so that the notice and the button stand in
 * line with them.
 */
const styles = StyleSheet.create({ inset: { paddingHorizontal: 20, paddingVertical: 8 } });
