import { StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/records';
import { useSocial } from '@/core/stores/social';
import { type GlowStreak, glowLabel } from '@/rules';
import { Text } from '@/ui/controls';

/** What stands after the name of a direct chat: how it glows, and whether the other has their birthday. */
export function useMarks({ kind, partner }: Pick<Conversation, 'kind' | 'partner'>) {
  const partnerId = kind === 'dm' ? (partner?.id ?? '') : '';
  const glow = useSocial((s) => s.glows[partnerId]);
  const hasBirthday = useSocial((s) => s.birthdays.includes(partnerId));
  return { glow, hasBirthday };
}

/** How long two friends have written to each other day after day. The dot is the brighter, the stronger it is. */
export function GlowMark({ glow }: { glow: GlowStreak }) {
  const { level, days, litToday } = glow;
  return (
    <View
      accessible
      accessibilityLabel={`${glowLabel(glow)}${litToday ? ', lit today' : ''}`}
      role="img"
      style={styles.glow}
    >
      <View
        style={[
          styles.dot,
          {
            backgroundColor: level >= 5 ? '#FFE08A' : '#FFC65A',
            opacity: 0.55 + 0.09 * level,
            boxShadow: `0 0 ${2 + 2 * level}px rgba(255,160,50,${0.4 + 0.1 * level})`,
          },
        ]}
      />
      <Text size={12} weight="bold" style={styles.days}>
        {days}
      </Text>
    </View>
  );
}

export const BirthdayMark = () => (
  <Text size={14} role="img" accessibilityLabel="Birthday today">
    🎂
  </Text>
);

const styles = StyleSheet.create({
  glow: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  days: { color: '#C4700A' },
});
