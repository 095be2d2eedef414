import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import type { Message } from '@/core/records';
import { serverNow } from '@/core/serverTime';
import { useCx } from '@/core/stores/constellations';
import { clockTime, inSentence, isSameDay, milestoneText, monthDay } from '@/rules';
import { Text } from '@/ui/controls';
import { useReduceMotion } from '@/ui/motion';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { N } from '@/ui/night/palette';
import { Sparks } from './Sparks';

/** Whoever comes so soon still sees it celebrated. */
const FRESH_MS = 120_000;

/** The constellation has grown to a round number, or has its birthday. */
export function MilestoneCard({ message }: { message: Message }) {
  const { event, createdAt } = message;
  const c = useBadge(message.conversationId);
  const still = useReduceMotion((s) => s.on);
  const [burst, setBurst] = useState(() => (serverNow() - Date.parse(createdAt) < FRESH_MS ? 1 : 0));
  if (event?.type !== 'cxMilestone') return null;
  const { name = '', years, members } = event;
  const day = isSameDay(createdAt, serverNow()) ? 'Today' : monthDay(createdAt);
  return (
    <View style={styles.card}>
      {c && <ConstellationIcon c={c} size={44} radius={14} />}
      <View accessible accessibilityLabel={milestoneText(event)} style={styles.texts}>
        <Text display size={17} weight="bold" style={styles.title}>
          {inSentence(name)}
          {years ? ' ' : ' just reached '}
          <Text display size={17} weight="bold" style={styles.gold}>
            {years ? `turns ${years} today!` : `${members ?? 0} members!`}
          </Text>
        </Text>
        <Text size={12} tone="muted">
          {`Thanks for making it glow. ${day}, ${clockTime(createdAt)}`}
        </Text>
      </View>
      {!still && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Replay the celebration"
          onPress={() => setBurst(burst + 1)}
          style={({ pressed }) => [styles.replay, pressed && styles.pressed]}
        >
          <Text size={13} weight="bold" style={styles.gold}>
            Replay
          </Text>
        </Pressable>
      )}
      {burst > 0 && !still && <Sparks key={burst} />}
    </View>
  );
}

/** What its icon needs: everything else of a constellation changes too often. */
const useBadge = (chatId: string) =>
  useCx(
    useShallow(({ chats, details }) => {
      const detail = details[chats[chatId]?.constellationId ?? ''];
      if (!detail) return undefined;
      const { id, name, color, iconVersion } = detail;
      return { id, name, color, iconVersion };
    }),
  );

const GOLD = '#ffd27a';

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginVertical: 12,
    marginHorizontal: 16,
    padding: 12,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card,
    boxShadow: `0 0 24px ${N.glow}`,
  },
  texts: { flex: 1, minWidth: 0, gap: 3 },
  title: { textAlign: 'left' },
  gold: { color: GOLD },
  replay: { minHeight: 40, justifyContent: 'center', paddingHorizontal: 8, borderRadius: 12 },
  pressed: { opacity: 0.7 },
});
