/*
 * Draws a pill with a shortened count, or with @ where there is a mention. The theme's accent
 * fills it, or a quieter colour for a muted chat.
 */
import { StyleSheet, View } from 'react-native';
import { shortCount } from '@/rules';
import { useTheme } from '../theme';
import { Text } from './Text';

type Props = {
  count: number;
  /** Of a muted chat. */
  muted?: boolean;
  /**
   * Takes the place of the number, and shows the pill even at a count of 0.
   */
  mention?: boolean;
};

/** How much is unread; nothing when there is none. */
export function Badge({ count, muted, mention }: Props) {
  const { c } = useTheme();
  // A negative count is treated like 0.
  if (count <= 0 && !mention) return null;
  return (
    <View style={[styles.pill, { backgroundColor: muted ? c.mutedBadge : c.accent }]}>
      <Text weight="bold" size={12} style={{ color: muted ? '#FFFFFF' : c.accentInk }}>
        {mention ? '@' : shortCount(count)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    minWidth: 22,
    minHeight: 22,
    paddingHorizontal: 6,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
