import { StyleSheet, View } from 'react-native';
import { Text } from '../controls';
import { N } from './palette';

/** What an empty list says. A text without a view around it would stand at the edge of a browser's list. */
export const NothingListed = ({ text }: { text: string }) => (
  <View accessibilityLiveRegion="polite" style={styles.place}>
    <Text size={14} style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  place: { padding: 24 },
  text: { color: N.muted, textAlign: 'center' },
});
