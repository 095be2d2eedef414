import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { openMembers } from '@/navigation';
import { pressNothing } from '@/platform/buttons';

/** In points a second: a slower drag moves along a line of code, say. */
const FLING = 700;

type Props = { cid: string; when: boolean; children: ReactNode };

/** Flicked to the left, the messages make way for the members. */
export function FlingToMembers({ cid, when, children }: Props) {
  const fling = Gesture.Pan()
    .enabled(when)
    .activeOffsetX(-30)
    .failOffsetX(30)
    .failOffsetY([-14, 14])
    .runOnJS(true)
    .onStart(pressNothing)
    .onEnd((event) => {
      if (event.velocityX < -FLING) openMembers(cid);
    });
  return (
    <GestureDetector gesture={fling} touchAction="pan-y">
      <View style={styles.fill}>{children}</View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
