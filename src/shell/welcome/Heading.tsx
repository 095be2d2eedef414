import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { useWindowSize } from '@/platform/windowSize';
import { Text } from '@/ui/controls';

/** How high a step's beginning is, down to "Add friend". It grows with the user's text size. */
const BEGINNING = 420;

/** Where the keyboard leaves little room, what one writes and its button need that of the heading. */
export function Heading({ title, text }: { title: string; text: string }) {
  const { height } = useWindowSize();
  const { fontScale } = useWindowDimensions();
  const keyboard = useKeyboardHeight();
  if (keyboard > 0 && height - keyboard < BEGINNING * fontScale) return null;
  return (
    <View style={styles.heading}>
      <Text display size={30} accessibilityRole="header">
        {title}
      </Text>
      <Text tone="muted">{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({ heading: { gap: 6 } });
