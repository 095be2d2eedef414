/*
 * Shows the chosen texts as a wrapping row of chips. It keeps no list itself: a press hands the
 * text to onRemove, and the chip goes when the caller passes a shorter list.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

/** What was chosen so far. A press takes it away. */
export function RemovableChips({ texts, onRemove }: { texts: string[]; onRemove: (text: string) => void }) {
  const { c } = useTheme();
  // An empty box would still take up a gap in the column around it.
  if (texts.length === 0) return null;
  // Each text is also the React key, so the list must hold no text twice.
  return (
    <View style={styles.chips}>
      {texts.map((text) => (
        <Pressable
          key={text}
          accessibilityRole="button"
          accessibilityLabel={`Remove ${text}`}
          hitSlop={4}
          onPress={() => onRemove(text)}
          style={({ pressed }) => [
            styles.chip,
            { backgroundColor: c.accentSoft, opacity: pressed ? 0.7 : 1 },
          ]}
        >
          <Text size={14} weight="medium" numberOfLines={1} style={styles.text}>
            {text}
          </Text>
          <Icon name="close" size={14} color={c.ink2} />
        </Pressable>
      ))}
    </View>
  );
}

/**
 * The text may shrink within the chip's full width, so a long one is cut short and the cross stays
 * visible.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 36,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 13,
    borderRadius: 18,
  },
  text: { flexShrink: 1 },
});
