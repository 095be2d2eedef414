/*
 * Draws a bubble with three pulsing dots for whoever has a typing mark in this chat that hasn't
 * run out. The store holds an end time per user; comparing it with the chat's clock gives the ids,
 * and without any id nothing is drawn. The ids then become the text and the one face beside the
 * bubble, while the dots run on their own from shared keyframes.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { firstName } from '@/core/format';
import type { Person } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { useWorkedOut } from '@/core/stores/useWorkedOut';
import { typingText } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { reduceMotion } from '@/ui/motion';
import { useTheme } from '@/ui/theme';
import { useChatNow } from './useChatNow';

type Props = {
  chatId: string;
  /** Names who writes. In a direct chat that's plain. */
  isGroup: boolean;
};

/** Stands below the newest message while others write. */
export function TypingBubble({ chatId, isGroup }: Props) {
  const marks = useStore((s) => s.typing[chatId]);
  const now = useChatNow(chatId);
  // A mark counts only while its end lies ahead: with `now` at 5000, one until 5001 stays and one
  // until 5000 is dropped.
  const userIds = Object.entries(marks ?? {}).flatMap(([userId, until]) => (until > now ? [userId] : []));
  return userIds.length > 0 && <Bubble userIds={userIds} isGroup={isGroup} />;
}

/**
 * Expects at least one id. The text is the accessibility label in any chat, but is drawn only in a
 * group. The face is that of the first id, and an empty space as wide keeps the bubble in place if
 * that person isn't known.
 */
function Bubble({ userIds, isGroup }: { userIds: readonly string[]; isGroup: boolean }) {
  const { c } = useTheme();
  const nameOf = (people: Record<string, Person>, id: string) =>
    firstName(people[id]?.displayName ?? '', 'Someone');
  const text = useWorkedOut('people', (people) => typingText(userIds.map((id) => nameOf(people, id))));
  const first = useStore(({ people }) => people[userIds[0] ?? '']);
  return (
    <View accessible accessibilityLiveRegion="polite" accessibilityLabel={text} style={styles.block}>
      {isGroup && (
        <Text size={12} tone="muted" style={styles.names}>
          {text}
        </Text>
      )}
      <View style={styles.row}>
        {first ? <Avatar user={first} size={28} /> : <View style={styles.noFace} />}
        <View style={[styles.bubble, { backgroundColor: c.them }]}>
          {DOTS.map((dot) => (
            <Dot key={dot.color} {...dot} />
          ))}
        </View>
      </View>
    </View>
  );
}

const DOTS = [
  { color: '#FFA54A', delay: 0 },
  { color: '#E08A45', delay: 200 },
  { color: '#B9714A', delay: 400 },
];

const REST = 0.35;
const SWELL_MS = 380;
/**
 * Up, down and a pause: 2 × 380 + 600 = 1360 ms. The keyframes below are shares of it, so the peak
 * comes at about 27.9 % and the rest begins at about 55.9 %.
 */
const CYCLE_MS = 2 * SWELL_MS + 600;

const swell = css.keyframes({
  '0%': { opacity: REST },
  [`${(100 * SWELL_MS) / CYCLE_MS}%`]: { opacity: 1 },
  [`${(200 * SWELL_MS) / CYCLE_MS}%`]: { opacity: REST },
  '100%': { opacity: REST },
});

function Dot({ color, delay }: (typeof DOTS)[number]) {
  // Settled when the dot mounts: a later change of the setting reaches only new dots. A still dot
  // gets no opacity here and so stands at full strength, not at `REST`.
  const [still] = useState(reduceMotion);
  return (
    <Animated.View
      style={[
        styles.dot,
        { backgroundColor: color, boxShadow: '0 0 6px rgba(255,165,74,0.45)' },
        !still && {
          opacity: REST,
          animationName: swell,
          animationDuration: CYCLE_MS,
          animationDelay: delay,
          animationIterationCount: 'infinite',
          animationTimingFunction: 'ease-in-out',
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  block: { paddingHorizontal: 12, paddingTop: 8, gap: 2 },
  names: { marginLeft: 48 },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  noFace: { width: 28 },
  bubble: {
    height: 38,
    paddingHorizontal: 14,
    borderRadius: 18,
    borderBottomLeftRadius: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
  },
  dot: { width: 7, height: 7, borderRadius: 3.5 },
});
