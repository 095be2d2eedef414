/*
 * Draws a card for the game server behind a join link in a message. The code from the message's
 * text is looked up once, and the answer decides the badge, the heading, the status line and
 * whether there is an Open button. A lookup that fails is turned into an answer of its own, so the
 * card can tell a server that is offline from one it knows nothing about. The night theme is
 * forced on the card's contents.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { cx } from '@/core/api';
import type { CfxPreview } from '@/core/constellationRecords';
import type { ApiResult } from '@/core/http';
import { useServer } from '@/core/serverData';
import { linkText } from '@/platform/buttons';
import { cfxJoinCodeIn, cfxJoinPage } from '@/rules/gameServers';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { ThemeOverride } from '@/ui/theme';
import type { CardProps } from './cards';

/** The FiveM or RedM server that a message's link joins. It looks the same on both sides of the app. */
export function CfxCard({ message }: CardProps) {
  const code = cfxJoinCodeIn(message.body) ?? '';
  const { data: server } = useServer(['cfx', code], () => lookUp(code), { once: true });
  // Until there is an answer, an empty card with the same width and least height holds the place,
  // so the messages around it move little when the texts arrive.
  if (!server) return <View style={styles.card} />;

  const { lookup, found, game, name, players, maxPlayers } = server;
  const isRedm = game === 'redm';
  // Every game but `redm` counts as FiveM here. The name is shown only if `lookup` is true;
  // otherwise the heading names both games.
  const gameName = isRedm ? 'RedM' : 'FiveM';
  // Offline takes a lookup that worked and found nothing. After a failed lookup the card can't
  // know, so it keeps the Open button.
  const isOffline = lookup && !found;
  const page = cfxJoinPage(code);
  // The page without its scheme is what people read, and it stands in for a server without a name.
  const address = page.replace('https://', '');
  // The type is checked rather than the truth of the value, so an empty server still says "0
  // playing". With 12 players and a limit of 48 it says "12 / 48 playing"; a missing or zero limit
  // is left out.
  const isCounted = !isOffline && typeof players === 'number';
  return (
    <ThemeOverride mode="night">
      <View style={styles.card}>
        <View style={[styles.badge, { backgroundColor: lookup && isRedm ? RED : PINK }]}>
          <Text
            display
            weight="bold"
            size={lookup ? 20 : 15}
            maxFontSizeMultiplier={1.2}
            style={styles.letter}
          >
            {lookup ? gameName[0] : 'Cfx'}
          </Text>
        </View>
        <View style={styles.texts}>
          <Text size={11} weight="bold" numberOfLines={1} tone="muted" style={styles.heading}>
            {lookup ? `${gameName.toUpperCase()} SERVER` : 'FIVEM / REDM SERVER'}
          </Text>
          <Text size={15} weight="bold" numberOfLines={1}>
            {name || address}
          </Text>
          <Text size={12} numberOfLines={1} tone={isCounted ? 'online' : 'muted'}>
            {isOffline
              ? 'Not online right now'
              : isCounted
                ? `${players}${maxPlayers ? ` / ${maxPlayers}` : ''} playing`
                : 'Join from your computer'}
          </Text>
        </View>
        {!isOffline && (
          <Pressable
            role="link"
            {...linkText(page)}
            accessibilityLabel={`Open ${address}`}
            hitSlop={6}
            style={({ pressed }) => [styles.open, pressed && styles.pressed]}
          >
            <Text size={13} weight="bold">
              Open
            </Text>
          </Pressable>
        )}
      </View>
    </ThemeOverride>
  );
}

/** A server that couldn't be looked up still has a card, and its link. */
async function lookUp(code: string): Promise<ApiResult<CfxPreview>> {
  // The failure ends here: the caller gets a success with `lookup: false`, and without that the
  // card would stay blank.
  const result = await cx.cfxCard(code);
  return result.ok ? result : { ok: true, data: { code, lookup: false } };
}

/**
 * The badge is red only for a RedM server that was looked up, and pink in all other cases.
 */
const RED = '#c8102e';
const PINK = '#f40552';

const styles = StyleSheet.create({
  card: {
    width: 280,
    maxWidth: '100%',
    minHeight: 76,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginTop: 4,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 16,
    backgroundColor: N.card,
    borderColor: N.line2,
  },
  badge: { width: 44, height: 44, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  letter: { color: '#FFFFFF' },
  texts: { flex: 1, minWidth: 0 },
  heading: { letterSpacing: 0.6 },
  open: {
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: 18,
    justifyContent: 'center',
    backgroundColor: N.raised,
  },
  pressed: { opacity: 0.7 },
});
