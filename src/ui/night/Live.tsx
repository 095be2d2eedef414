/*
 * Draws a red badge that says LIVE in white.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls';
import { N } from './palette';

export function Live({ small }: { small?: boolean }) {
  // `small` takes the text from 10 to 9 and tightens the sides and corners, while the vertical
  // padding stays.
  return (
    <View style={[styles.live, small && styles.smallLive]}>
      <Text weight="bold" size={small ? 9 : 10} style={{ color: '#ffffff' }}>
        LIVE
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  live: {
    alignSelf: 'center',
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: 4,
    backgroundColor: N.red,
  },
  smallLive: { paddingHorizontal: 5, borderRadius: 3 },
});
