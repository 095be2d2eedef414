/*
 * Shows a sync status as a coloured dot with a word or two. The status picks its text and colours
 * from one table, and only a long press does something: it calls onHold.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { SyncStatus } from '@/rules/watchSync';
import { Text } from '@/ui/controls';

const STILL = { ink: '#D9C2B1', fill: '#3A2A22' };
/**
 * Shared by catching and blocked, so a blocked player also reads "Catching up…" here.
 */
const BEHIND = { text: 'Catching up…', ink: '#FFC86A', fill: '#3A2C14' };

/**
 * Keyed by SyncStatus, so a status added to that type fails type checking until it has a look
 * here.
 */
const LOOKS: Record<SyncStatus, { text: string; ink: string; fill: string }> = {
  sync: { text: 'In sync', ink: '#6FD39A', fill: '#1F3A2A' },
  paused: { text: 'Paused', ...STILL },
  ended: { text: 'Ended', ...STILL },
  catching: BEHIND,
  blocked: BEHIND,
};

/** Whether I see what the others see. Held, it tells what support wants to know. */
export function SyncPill({ status, onHold }: { status: SyncStatus; onHold: () => void }) {
  const { text, ink, fill } = LOOKS[status];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={text}
      accessibilityHint="Long press for player details"
      hitSlop={10}
      delayLongPress={600}
      onLongPress={onHold}
      style={[styles.pill, { backgroundColor: fill }]}
    >
      <View style={[styles.dot, { backgroundColor: ink }]} />
      <Text size={12} weight="bold" maxFontSizeMultiplier={1.5} style={{ color: ink }}>
        {text}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 12,
    paddingHorizontal: 10,
    paddingVertical: 4,
  },
  dot: { width: 7, height: 7, borderRadius: 4 },
});
