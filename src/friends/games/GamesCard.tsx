/*
 * Sums up what somebody has played in one pressable card: up to three covers, the number of games
 * and the hours. It draws nothing until there is an answer or a problem, and nothing for another
 * person without games to show. When loading fails, the same card tells why and a press loads
 * again instead of opening the games.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { isRefusal } from '@/core/http';
import type { Audience } from '@/core/records';
import { openGames } from '@/navigation';
import { plural } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { GameTile } from './GameTile';
import { sortGames, useGames } from './games';

type Props = {
  userId: string;
  isMe: boolean;
  /** My own, as they see them. */
  as?: Audience;
  /** Closes first what the card lies on. */
  onOpen?: (open: () => void) => void;
};

/**
 * The default when the card lies on nothing that has to close first: it opens the games straight
 * away.
 */
const atOnce = (open: () => void) => open();

/** What somebody has played, in one line that opens all of it. */
export function GamesCard({ userId, isMe, as, onOpen = atOnce }: Props) {
  const { c } = useTheme();
  const { data, problem, reload } = useGames(userId, isMe, { as });
  // Counts as failed only without data, so games that are held stay in view. A refusal is no
  // failure either: it leaves the games empty, which hides the card for anybody but me.
  const failed = !data && problem && !isRefusal(problem) ? problem.message : null;
  if (!data && !problem) return null;

  const games = data && data.shared !== false ? data.games.filter(({ hidden }) => isMe || !hidden) : [];
  if (games.length === 0 && !isMe && !failed) return null;

  // Added up before rounding: three games of 1200 seconds make 1 hour, where rounding them one by
  // one would make 0.
  const hours = Math.round(games.reduce((sum, { seconds }) => sum + seconds, 0) / 3600);
  const count = plural(games.length, 'game');
  const top = sortGames(games).slice(0, 3);

  // Opening is handed over as a function, so that onOpen can close what lies above and call it
  // afterwards.
  const open = () => onOpen(() => openGames(isMe ? 'me' : userId));

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={failed ? `My games, ${failed} Try again` : `My games, ${count}, ${hours} hours`}
      onPress={failed ? reload : open}
      style={({ pressed }) => [
        styles.card,
        {
          borderColor: c.line,
          backgroundColor: pressed ? c.surface : c.bg,
          boxShadow: `0 4px 14px ${c.shadow}`,
        },
      ]}
    >
      {top.length > 0 ? (
        <View style={styles.pictures}>
          {top.map(({ key, name, cover }, at) => (
            <View key={key} style={at > 0 && styles.overlapping}>
              <GameTile name={name} size={36} radius={10} ring={c.bg} cover={cover} />
            </View>
          ))}
        </View>
      ) : (
        <View style={[styles.none, { backgroundColor: c.surface }]}>
          <Icon name="gamepad" size={20} color={c.muted} />
        </View>
      )}
      <View style={styles.texts}>
        <Text weight="bold">My games</Text>
        <Text size={13} tone="muted">
          {failed ?? (games.length > 0 ? `${count} · ${plural(hours, 'hour')}` : 'Nothing played yet')}
        </Text>
      </View>
      <Icon name={failed ? 'refresh' : 'chevronRight'} size={18} color={c.faint} />
    </Pressable>
  );
}

/**
 * Tiles are 36 wide and overlap by 12, so three of them take 84. The ring in the page's colour
 * parts them.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderWidth: 1,
    borderRadius: 18,
  },
  pictures: { flexDirection: 'row' },
  overlapping: { marginLeft: -12 },
  none: { width: 36, height: 36, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0 },
});
