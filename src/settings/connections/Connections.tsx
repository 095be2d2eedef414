/*
 * Shows the linked Twitch, Kick and Steam accounts with their settings, and offers the sites that
 * aren't linked yet. Sites sorts the loaded accounts into streaming channels, Steam and the rest,
 * and hands the screen's parts to ChooseFriends as what comes before and after the friends.
 * Settings changes go from the rows through `change` to every linked channel. `started` remembers
 * which sign-in page was opened, so that the account's arrival in the list can be announced.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConnectionsList } from '@/core/records';
import type { ConnectionProvider, ConnectionSettings } from '@/rules/connections';
import { Notice } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { NotLoaded } from '@/ui/NotLoaded';
import { Screen } from '@/ui/Screen';
import { SettingsNote, SettingsSection } from '../SettingsSection';
import { ChooseFriends } from './ChooseFriends';
import { CONNECTION_SITES, changeSettings, channelLine, useConnections } from './connections';
import { ShowLive, TellFriends } from './GoLive';
import { SiteRow } from './SiteRow';
import { Steam } from './Steam';
import { UnlinkButton } from './UnlinkButton';
import { Unlinked } from './Unlinked';

/**
 * The order matters: Sites takes the accounts apart by position, and the rows of unlinked sites
 * follow it too.
 */
const SITES = ['twitch', 'kick', 'steam'] as const;

/** The user's accounts on other sites, and what is done with them. */
export function Connections() {
  // Loaded data wins over a problem, so a failed refresh doesn't take away a list that is still
  // there. The screen itself scrolls only without data, because ChooseFriends brings a scrolling
  // list of its own.
  const { data, problem, reload } = useConnections();
  return (
    <Screen title="Connections" scroll={!data}>
      {data ? (
        <Sites list={data} />
      ) : problem ? (
        <NotLoaded title="Couldn't load your connections" text={problem.message} onTryAgain={reload} />
      ) : (
        <Loading />
      )}
    </Screen>
  );
}

function Sites({ list: { accounts, available } }: { list: ConnectionsList }) {
  /** Whose page was opened last: the account shows here when it's linked there. */
  const [started, setStarted] = useState<ConnectionProvider | null>(null);
  // A site without an account gives undefined in its place, so the three names stay right
  // whichever are linked.
  const [twitch, kick, steam] = SITES.map((site) => accounts.find(({ provider }) => provider === site));
  const channels = [twitch, kick].filter((account) => !!account);
  // One set of switches stands for both channels and shows Twitch's settings if it is linked,
  // otherwise Kick's. With neither linked it is undefined, and the go-live settings aren't drawn.
  const goLive = channels[0]?.settings;
  const unlinked = SITES.filter((site) => accounts.every(({ provider }) => provider !== site));
  // With `started` at "kick", this stays false until a refreshed list has a Kick account, and then
  // reads "Kick is linked."
  const justLinked = started && !unlinked.includes(started) && `${CONNECTION_SITES[started].name} is linked.`;

  // Sends just the given fields, to each linked channel, so that the two stay alike.
  const change = (fields: Partial<ConnectionSettings>) =>
    changeSettings(
      channels.map(({ provider }) => provider),
      fields,
    );
  // Forgets the started site once its success has been shown. If it were kept, unlinking that
  // account would bring its row back asking the user to finish signing in. While the sign-in is
  // still open nothing is cleared, so the hint remains.
  const takeBack = () => justLinked && setStarted(null);

  return (
    <ChooseFriends
      chosen={goLive?.tellFriends === 'chosen' ? goLive.chosen : null}
      onChange={(chosen) => change({ chosen })}
      before={
        <>
          <SettingsNote>
            Link where you stream and play. Quivel tells your friends when you go live and fills in My games.
            It never posts anything.
          </SettingsNote>
          {justLinked && (
            <View style={styles.notice}>
              <Notice tone="good">{justLinked}</Notice>
            </View>
          )}
          {channels.map((account) => (
            <SiteRow
              key={account.provider}
              site={account.provider}
              name={account.displayName}
              detail={channelLine(account)}
            >
              <UnlinkButton site={account.provider} onPress={takeBack} />
            </SiteRow>
          ))}
          {goLive && <TellFriends settings={goLive} onChange={change} />}
        </>
      }
      after={
        <>
          {goLive && <ShowLive settings={goLive} onChange={change} />}
          {steam && <Steam account={steam} onUnlink={takeBack} />}
          {unlinked.length > 0 && (
            <SettingsSection title={accounts.length > 0 ? 'Not linked yet' : 'Link an account'}>
              {unlinked.map((site) => (
                <Unlinked
                  key={site}
                  site={site}
                  isAvailable={available[site]}
                  isStarted={started === site}
                  onPress={takeBack}
                  onStarted={() => setStarted(site)}
                />
              ))}
            </SettingsSection>
          )}
          <SettingsNote>
            You sign in on each site's own page; Quivel never sees those passwords. It only reads your channel
            name, whether you're live, and (Steam) your games and playtime.
          </SettingsNote>
        </>
      }
    />
  );
}

const styles = StyleSheet.create({ notice: { paddingHorizontal: 20, paddingVertical: 8 } });
