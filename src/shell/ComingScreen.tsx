import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { Screen } from '@/ui/Screen';

/** A screen that says what it is going to hold. */
export const ComingScreen = ({ title, text }: { title: string; text: string }) => (
  <Screen title={title}>
    <Text tone="muted" style={styles.text}>
      {text}
    </Text>
  </Screen>
);

const styles = StyleSheet.create({ text: { paddingHorizontal: 20 } });
