/*
 * Asks the user to confirm a looked-up link: which player, on which server, and what that server
 * will see. It draws only from the preview it is given, and sends the code that came with that
 * preview. The request runs through useSheetForm, which supplies the busy state and the error
 * shown above the buttons. On success the user goes back to the connected apps, with the server's
 * name handed along.
 */
import { StyleSheet, View } from 'react-native';
import { haptic } from '@/core/device/haptic';
import type { GameLinkPreview } from '@/core/records';
import { backToConnectedApps } from '@/navigation';
import { GAME_LINK_GAMES } from '@/rules/gameLinks';
import { Button, Notice, Text } from '@/ui/controls';
import { goBack } from '@/ui/Screen';
import { useTheme } from '@/ui/theme';
import { Badge } from '../Badge';
import { useSheetForm } from '../SheetForm';
import { linkServer } from './apps';

/**
 * Looked up by the preview's `game`. A game without an entry here gets OTHER_GAME, and its raw
 * name stands in the text if GAME_LINK_GAMES doesn't have it either.
 */
const GAME_LOOK = {
  fivem: { badge: 'FiveM', color: '#c2410c' },
  redm: { badge: 'RedM', color: '#9f1239' },
  minecraft: { badge: 'MC', color: '#15803d' },
};

/** For games that only a newer server knows. */
const OTHER_GAME = { badge: 'GAME', color: '#475569' };

type Props = { code: string; preview: GameLinkPreview };

/** Shows who would be linked to what, and links them. */
export function LinkPreview({ code, preview }: Props) {
  // `replaces` names the player whose link would be given up, and is empty when there is none.
  // `member` decides whether Link can be pressed at all: without it, the notice asks the user to
  // join first.
  const { game, serverName, playerName, constellationName, replaces, member } = preview;
  const { c } = useTheme();
  const { busy, error, send } = useSheetForm();
  const { badge, color } = GAME_LOOK[game] ?? OTHER_GAME;

  async function link() {
    // The whole preview goes along because linkServer compares its server and player names with
    // the list of links when the request fails.
    const result = await send(() => linkServer(code, preview));
    // There may be no result at all, hence the question mark. In that case, as after a refusal,
    // the preview stays open and Cancel still works.
    if (!result?.ok) return;
    haptic.success();
    backToConnectedApps(result.data);
  }

  return (
    <>
      <View accessibilityLiveRegion="polite" style={styles.head}>
        <Badge text={badge} color={color} />
        <Text display size={22} level={2} accessibilityRole="header" style={styles.title}>
          {`Link to ${serverName}?`}
        </Text>
      </View>
      <View style={[styles.panel, { backgroundColor: c.surface }]}>
        <Text size={13} tone="muted">
          Joining as
        </Text>
        <Text weight="bold">
          {playerName} <Text tone="muted">on {GAME_LINK_GAMES[game] ?? game}</Text>
        </Text>
        <Text size={13} tone="muted" style={styles.second}>
          It will see
        </Text>
        <Text>your Quivel name and roles in {constellationName}</Text>
      </View>
      {replaces && (
        <Text size={14} tone="muted">
          {`This replaces your link to the player ${replaces} (one player per Quivel account on each server).`}
        </Text>
      )}
      {!member && <Notice>{`Join ${constellationName} on Quivel first, then type the code again.`}</Notice>}
      <Text size={14} tone="muted">
        Only link if you're joining this server right now.
      </Text>
      {error && <Notice>{error}</Notice>}
      <View style={styles.buttons}>
        <Button kind="secondary" label="Cancel" disabled={busy} onPress={goBack} style={styles.button} />
        <Button label="Link" busy={busy} disabled={!member} onPress={link} style={styles.button} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  title: { flex: 1 },
  panel: { borderRadius: 14, padding: 16, gap: 4 },
  second: { marginTop: 10 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
