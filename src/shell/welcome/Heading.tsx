import { StyleSheet, View } from 'react-native';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { Text } from '@/ui/controls';

/** On a small phone, what one writes and its button need the room of the text. */
export function Heading({ title, text }: { title: string; text: string }) {
  const isWriting = useKeyboardHeight() > 0;
  return (
    <View style={styles.heading}>
      <Text display size={30} accessibilityRole="header">
        {title}
      </Text>
      {!isWriting && <Text tone="muted">{text}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({ heading: { gap: 6 } });
