/*
 * Gives the tile editors one shared layout, with a title, a Done button in the header and the
 * fields beneath. It keeps no state.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Screen } from '@/ui/Screen';
import { DoneButton } from './HeaderPill';

type Props = {
  title: string;
  /**
   * Whether the editor holds enough for a tile; Done can't be pressed without it.
   */
  ok: boolean;
  unsaved: boolean;
  onDone: () => void;
  children: ReactNode;
};

/** The screen of one kind of tile. */
export const EditorFrame = ({ title, ok, unsaved, onDone, children }: Props) => (
  <Screen
    title={title}
    unsaved={unsaved}
    contentStyle={styles.content}
    right={<DoneButton ok={ok} onPress={onDone} />}
  >
    {children}
  </Screen>
);

const styles = StyleSheet.create({
  content: { gap: 14, paddingHorizontal: 16 },
});
