import { StyleSheet, View } from 'react-native';
import { Text } from './controls';

/** What an empty list says. A text without a view around it would stand at the edge of a browser's list. */
export const NothingListed = ({ text }: { text: string }) => (
  <View accessibilityLiveRegion="polite" style={styles.place}>
    <Text size={15} tone="muted" numberOfLines={4} style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  place: { padding: 32 },
  text: { lineHeight: 21, textAlign: 'center' },
});
