import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';

export const gold = '#FFD27A';
export const soft = 'rgba(255,247,236,0.8)';

type Words = { text: string };

/** A card's small heading. */
export const Kicker = ({ text }: Words) => (
  <Text size={13} weight="bold" accessibilityRole="header" style={styles.kicker}>
    {text}
  </Text>
);

/** The figure that a card is about. */
export const Big = ({ value, label }: { value: string; label: string }) => (
  <View accessible accessibilityLabel={`${value} ${label}`} style={styles.big}>
    <Text display weight="bold" size={56} style={styles.value}>
      {value}
    </Text>
    <Text display size={22} style={styles.white}>
      {label}
    </Text>
  </View>
);

export const Small = ({ text }: Words) => (
  <Text size={15} style={styles.small}>
    {text}
  </Text>
);

/** The words of the first and the last card. */
export const Title = ({ size, text }: Words & { size: number }) => (
  <Text display weight="bold" size={size} style={styles.white}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  kicker: { color: '#FFC98A', letterSpacing: 1.5, textTransform: 'uppercase', textAlign: 'center' },
  // As wide as the card: Android cuts off a text's glow at the text's edges.
  big: { alignSelf: 'stretch' },
  value: {
    color: gold,
    textAlign: 'center',
    textShadowColor: 'rgba(255,166,60,0.6)',
    textShadowRadius: 18,
    textShadowOffset: { width: 0, height: 0 },
  },
  white: { color: '#FFFFFF', textAlign: 'center' },
  small: { color: soft, lineHeight: 22, textAlign: 'center' },
});
