import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';

export const Heading = ({ title, text }: { title: string; text: string }) => (
  <View style={styles.heading}>
    <Text display size={30} accessibilityRole="header">
      {title}
    </Text>
    <Text tone="muted">{text}</Text>
  </View>
);

const styles = StyleSheet.create({ heading: { gap: 6 } });
