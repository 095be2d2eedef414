import { StyleSheet, View } from 'react-native';
import { N } from './palette';
import { useStrongEdge } from './useStrongEdge';

/** The mark in a row that can be chosen; the row itself is what's pressed. */
export function Radio({ on }: { on: boolean }) {
  const edge = useStrongEdge();
  return (
    <View style={[styles.radio, on ? { borderWidth: 6, borderColor: N.amber } : [styles.radioOff, edge]]} />
  );
}

const styles = StyleSheet.create({
  radio: { width: 20, height: 20, borderRadius: 10 },
  radioOff: { borderWidth: 2, borderColor: N.edge2 },
});
