/*
 * Draws a small count pill, violet for mentions and orange otherwise.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { shortCount } from '@/rules';
import { Text } from '../controls';
import { N } from './palette';

type Props = {
  count: number;
  mention?: boolean;
  /** The colour of what lies beneath. */
  ring?: string;
  style?: StyleProp<ViewStyle>;
};

export function CountBadge({ count, mention, ring = N.bg, style }: Props) {
  // Zero and negative counts draw nothing, so callers need no check of their own.
  if (count <= 0) return null;
  const text = mention ? `@${count > 1 ? count : ''}` : shortCount(count);
  return (
    <View
      style={[styles.badge, { borderColor: ring, backgroundColor: mention ? N.violet : N.orange }, style]}
    >
      <Text
        size={10}
        weight="bold"
        allowFontScaling={false}
        style={[styles.count, { color: mention ? N.violetInk : N.orangeInk }]}
      >
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    minWidth: 18,
    height: 18,
    paddingHorizontal: 5,
    borderRadius: 9,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { lineHeight: 14 },
});
