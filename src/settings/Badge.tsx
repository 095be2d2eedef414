import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';

type Props = { text: string; color: string };

/** The square tile of a site or a game. Its name stands beside it. */
export const Badge = ({ text, color }: Props) => (
  <View aria-hidden style={[styles.tile, { backgroundColor: color }]}>
    <Text size={9} weight="bold" numberOfLines={1} allowFontScaling={false} style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  tile: { width: 44, height: 44, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  text: { color: '#FFFFFF' },
});
