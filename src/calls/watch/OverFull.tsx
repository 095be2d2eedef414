import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Talking } from './WatchMembers';

type Props = {
  /** How much of the window the chat has beside the video, or 0. */
  beside: number;
  company: ComponentProps<typeof Talking>;
  /** What the call has to say. */
  children: ReactNode;
};

/** Over a video that fills the window: who talks, and what the call has to say. */
export function OverFull({ beside, company, children }: Props) {
  const insets = useSafeAreaInsets();
  const top = insets.top + 16;
  const left = insets.left + 16;
  const right = (beside || insets.right) + 16;
  return (
    <>
      <View pointerEvents="none" style={[styles.talking, { top, right }]}>
        <Talking {...company} />
      </View>
      <View pointerEvents="box-none" style={[styles.notice, { top: top + 48, left, right }]}>
        {children}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  talking: { position: 'absolute', alignItems: 'flex-end', gap: 8 },
  notice: { position: 'absolute' },
});
