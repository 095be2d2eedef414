import { Pressable, StyleSheet, View } from 'react-native';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { hexA, shortCount } from '@/rules';
import { useToday } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { type NewSinceInfo, sinceLabel } from './sinceLastVisit';

/** Above the first message that is new since my last visit. */
export function NewSinceLine({ since }: { since: string }) {
  const label = sinceLabel(since, useToday());
  return (
    <View accessible accessibilityLabel={`New messages since you left at ${label}`} style={styles.row}>
      <View style={styles.line} />
      <View style={styles.mark}>
        <Text size={11} weight="bold" style={styles.new}>
          NEW · SINCE {label.toUpperCase()}
        </Text>
      </View>
      <View style={styles.line} />
    </View>
  );
}

type Props = { info: NewSinceInfo; onJump: () => void; onMarkRead: () => void };

/** Over the messages: how many are new since my last visit, and the way to the first of them. */
export function NewSincePill({ info: { count, since }, onJump, onMarkRead }: Props) {
  const label = sinceLabel(since, useToday());
  // Above a phone's keyboard, it would lie over what one answers.
  if (useKeyboardHeight() > 0) return null;
  return (
    <View pointerEvents="box-none" style={styles.place}>
      <View accessibilityLiveRegion="polite" style={styles.pill}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`Jump to first unread, ${count} new since ${label}`}
          hitSlop={4}
          onPress={onJump}
          style={({ pressed }) => [styles.button, styles.jump, pressed && styles.pressed]}
        >
          <Text size={13} weight="bold" maxFontSizeMultiplier={1.3} tone="accentInk">
            ↑ {shortCount(count)} new
          </Text>
        </Pressable>
        <Text size={12} numberOfLines={1} maxFontSizeMultiplier={1.3} tone="ink2" style={styles.since}>
          since {label}
        </Text>
        <Pressable
          accessibilityRole="button"
          hitSlop={4}
          onPress={onMarkRead}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Text size={13} weight="bold" maxFontSizeMultiplier={1.3}>
            Mark as read
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

const GLOW = `0 0 10px ${N.glow}`;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingTop: 14,
    paddingBottom: 2,
    paddingHorizontal: 16,
  },
  line: { flex: 1, height: 2, borderRadius: 1, backgroundColor: hexA(N.amber, 0.8), boxShadow: GLOW },
  mark: {
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 999,
    backgroundColor: hexA(N.amber, 0.16),
    boxShadow: GLOW,
  },
  new: { color: N.tag, letterSpacing: 0.6 },
  place: { position: 'absolute', top: 10, left: 8, right: 8, alignItems: 'center' },
  pill: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 4,
    borderWidth: 1,
    borderColor: N.edge,
    borderRadius: 999,
    backgroundColor: N.raised,
    boxShadow: '0 6px 18px rgba(0,0,0,0.45)',
  },
  button: { minHeight: 40, paddingHorizontal: 12, borderRadius: 20, justifyContent: 'center' },
  jump: { backgroundColor: N.amber },
  pressed: { opacity: 0.7 },
  since: { flexShrink: 1 },
});
