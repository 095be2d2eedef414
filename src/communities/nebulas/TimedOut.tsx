import { StyleSheet, View } from 'react-native';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Card } from '@/ui/night/Card';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { timeLeft } from './timeLeft';

/** Tells how long I may only read. */
export function TimeOutBanner({ until }: { until: string }) {
  const now = useNow();
  return (
    <View style={styles.banner}>
      <Glyph name="timer" size={20} color={N.amber} />
      <View accessibilityLiveRegion="polite" style={styles.texts}>
        <Text size={14} weight="bold">
          You're timed out for {timeLeft(until, now)}
        </Text>
        <Text size={13} tone="ink2">
          You can still read along. A moderator set this.
        </Text>
      </View>
    </View>
  );
}

/** In place of a way into voice. */
export const TimeOutCard = ({ until }: { until: string }) => (
  <Card>
    <TimeOutBanner until={until} />
  </Card>
);

/** What the bar looks like in which I'll write again. */
export const RestingComposer = () => (
  <View accessible accessibilityLabel="Can't send messages right now" style={styles.bar}>
    <Icon name="plus" size={24} color={N.ink2} />
    <View style={styles.field}>
      <Text size={16} numberOfLines={1} tone="muted">
        Can't send messages right now
      </Text>
    </View>
    <Icon name="mic" size={22} color={N.ink2} />
  </View>
);

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderTopColor: N.line,
    backgroundColor: N.card,
  },
  texts: { flex: 1, minWidth: 0, gap: 1 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    opacity: 0.45,
  },
  field: {
    flex: 1,
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderWidth: 1.5,
    borderColor: N.line2,
    borderRadius: 22,
    backgroundColor: N.card,
  },
});
