import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Directions, Gesture, GestureDetector } from 'react-native-gesture-handler';
import { openMembers } from '@/navigation';
import { pressNothing } from '@/platform/afterDrag';

type Props = { cid: string; when: boolean; children: ReactNode };

/** Flicked to the left, the messages make way for the members. */
export function FlingToMembers({ cid, when, children }: Props) {
  const fling = Gesture.Fling()
    .enabled(when)
    .direction(Directions.LEFT)
    .runOnJS(true)
    .onStart(() => {
      pressNothing();
      openMembers(cid);
    });
  return (
    <GestureDetector gesture={fling} touchAction="pan-y">
      <View style={styles.fill}>{children}</View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
