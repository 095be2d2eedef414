/*
 * Draws the day of a date as a small tile, with the weekday, day and month that eventDateTile
 * gives for it stacked in one column.
 */
import { StyleSheet, View } from 'react-native';
import { eventDateTile } from '@/rules/plannedEvents';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';

/** A day as a calendar's leaf. */
export function DateTile({ at }: { at: string }) {
  const { weekday, day, month } = eventDateTile(at);
  // Read out as one phrase instead of three scraps. The tile's width is fixed, so large system
  // fonts may enlarge its text by a fifth at most: 24 becomes 28.8.
  return (
    <View accessible accessibilityLabel={`${weekday} ${day} ${month}`} style={styles.tile}>
      <Text size={11} weight="bold" maxFontSizeMultiplier={1.2} tone="accentInk" style={styles.weekday}>
        {weekday}
      </Text>
      <Text display size={24} maxFontSizeMultiplier={1.2} tone="accentInk" style={styles.day}>
        {day}
      </Text>
      <Text size={10} weight="bold" maxFontSizeMultiplier={1.2} tone="accentInk">
        {month}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: 54,
    paddingVertical: 6,
    alignSelf: 'flex-start',
    alignItems: 'center',
    borderRadius: 12,
    backgroundColor: N.amber,
  },
  weekday: { letterSpacing: 1 },
  day: { lineHeight: 27 },
});
