/*
 * Shows a reason and a button to try again, centred, and leaves the retrying to the caller; the
 * live region lets a screen reader announce the reason when it changes.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Text } from '@/ui/controls';

/** In place of what couldn't be loaded, or after what could. */
export const NotLoaded = ({ reason, onTryAgain }: { reason: string; onTryAgain: () => void }) => (
  <View accessibilityLiveRegion="polite" style={styles.centre}>
    <Text tone="muted" style={styles.text}>
      {reason}
    </Text>
    <Button compact kind="secondary" label="Try again" icon="refresh" onPress={onTryAgain} />
  </View>
);

const styles = StyleSheet.create({
  centre: { flexGrow: 1, alignItems: 'center', gap: 12, padding: 24 },
  text: { textAlign: 'center' },
});
