/*
 * Sets a coloured bar beside its children, on the side where the text's direction begins. `text`
 * only decides that side; what is shown are the children.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { isRightToLeft } from '@/rules';

type Props = {
  /** The words inside: the bar stands where their lines begin. */
  text: string;
  color: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Quoted words, marked by a bar. */
export function Barred({ text, color, style, children }: Props) {
  const turned = isRightToLeft(text);
  return (
    <View style={[styles.row, turned && styles.turned, style]}>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <View style={[styles.words, turned && styles.atEnd]}>{children}</View>
    </View>
  );
}

/**
 * `words` may shrink, so long lines wrap within the row. Turned, it also grows, so that its
 * children line up along the bar.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  turned: { flexDirection: 'row-reverse' },
  bar: { width: 3, borderRadius: 1.5 },
  words: { flexShrink: 1, minWidth: 0 },
  atEnd: { flexGrow: 1, alignItems: 'flex-end' },
});
