import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useTheme } from '@/ui/theme';

/** True from the first time on: what was there fades away, where it would go at once. */
export function useEver(is: boolean) {
  const [was, setWas] = useState(is);
  if (is && !was) setWas(true);
  return was;
}

type Props = { mention: boolean; highlight: boolean; style?: StyleProp<ViewStyle> };

/** The colour behind a whole row that mentions me or, for a moment, was jumped to. */
export function Wash({ mention, highlight, style = styles.barred }: Props) {
  const { c } = useTheme();
  const wasHighlit = useEver(highlight);
  return (
    <>
      {mention && (
        <View
          pointerEvents="none"
          style={[styles.wash, style, { backgroundColor: c.mentionWash, borderLeftColor: c.accent }]}
        />
      )}
      {wasHighlit && (
        <Animated.View
          pointerEvents="none"
          // Not `exiting`: a browser would draw that above the message, and somewhere else if its row grows.
          style={[
            styles.wash,
            { opacity: highlight ? 1 : 0 },
            { transitionProperty: 'opacity', transitionDuration: highlight ? 160 : 500 },
          ]}
        >
          {/* Within the other: a browser plays it anew whenever one comes back to the screen. */}
          <Animated.View
            entering={FadeIn.duration(160)}
            style={[styles.wash, style, { backgroundColor: c.accentSoft }, styles.bare]}
          />
        </Animated.View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  wash: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  barred: { borderLeftWidth: 3 },
  bare: { borderLeftWidth: 0 },
});
