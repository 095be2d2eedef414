import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useTheme } from '@/ui/theme';

type Props = { mention: boolean; highlight: boolean; style?: StyleProp<ViewStyle> };

/** The colour behind a whole row that mentions me or, for a moment, was jumped to. */
export function Wash({ mention, highlight, style = styles.barred }: Props) {
  const { c } = useTheme();
  return (
    <>
      {mention && (
        <View
          pointerEvents="none"
          style={[styles.wash, style, { backgroundColor: c.mentionWash, borderLeftColor: c.accent }]}
        />
      )}
      {highlight && (
        <Animated.View
          pointerEvents="none"
          entering={FadeIn.duration(160)}
          exiting={FadeOut.duration(500)}
          style={[styles.wash, style, { backgroundColor: c.accentSoft }, styles.bare]}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  wash: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  barred: { borderLeftWidth: 3 },
  bare: { borderLeftWidth: 0 },
});
