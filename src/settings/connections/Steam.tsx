/*
 * Shows the linked Steam account with its sync button, its unlink button and its three settings. A
 * sync runs through useBusy, and the sentence it gives back is kept in `note` and shown as a
 * notice. The switches hold nothing themselves: they show the account's settings and save one
 * field at a time through changeSettings.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConnectionAccount } from '@/core/records';
import type { ConnectionSettings } from '@/rules/connections';
import { useNow } from '@/ui/clocks';
import { Button, Notice } from '@/ui/controls';
import { useBusy } from '@/ui/useBusy';
import { SettingsRow } from '../SettingsRow';
import { SettingsSection } from '../SettingsSection';
import { changeSettings, steamLine, syncGames } from './connections';
import { SiteRow } from './SiteRow';
import { UnlinkButton } from './UnlinkButton';

type Props = {
  account: ConnectionAccount;
  /**
   * Called once the user has agreed to unlink, before the account is removed.
   */
  onUnlink: () => void;
};

export function Steam({ account, onUnlink }: Props) {
  const { displayName, settings } = account;
  const { busy, run } = useBusy();
  // Holds good news only. A failed sync has already been told in a dialog by syncGames and leaves
  // null here, so no notice is drawn.
  const [note, setNote] = useState<string | null>(null);
  // Goes to Steam alone, unlike the go-live settings, which are sent to both streaming sites.
  const save = (fields: Partial<ConnectionSettings>) => changeSettings(['steam'], fields);
  async function sync() {
    // Takes the last result away first, or "Synced 43 games" would stand there during the new sync
    // and could be read as its outcome.
    setNote(null);
    setNote(await run(syncGames));
  }
  return (
    <SettingsSection title="Steam">
      <SiteRow site="steam" name={displayName} detail={steamLine(account, useNow(60_000))} />
      <View style={styles.buttons}>
        <Button
          compact
          kind="secondary"
          label={busy ? 'Syncing…' : 'Sync now'}
          disabled={busy}
          onPress={sync}
        />
        <UnlinkButton site="steam" onPress={onUnlink} />
      </View>
      {note && (
        <View style={styles.notice}>
          <Notice tone="good">{note}</Notice>
        </View>
      )}
      <SettingsRow
        label="Add my Steam games to My games"
        detail="Real playtime from Steam, including other computers"
        toggle={{ value: settings.myGames, onChange: (myGames) => save({ myGames }) }}
      />
      <SettingsRow
        label={'Show "Playing" from Steam'}
        detail="When you play on another PC or a Steam Deck"
        toggle={{ value: settings.playing, onChange: (playing) => save({ playing }) }}
      />
      <SettingsRow
        label="Show my Steam profile link on my profile"
        detail="Who sees it follows My games"
        toggle={{ value: settings.showLink, onChange: (showLink) => save({ showLink }) }}
      />
      <View style={styles.notice}>
        <Notice tone="info">
          Steam only shares playtime when your Steam profile's Game details are set to Public.
        </Notice>
      </View>
    </SettingsSection>
  );
}

/**
 * The buttons wrap, so in large text or on a narrow screen the second one goes below the first.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, paddingHorizontal: 20, paddingVertical: 6 },
  notice: { paddingHorizontal: 20, paddingVertical: 8 },
});
