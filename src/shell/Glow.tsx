import { StyleSheet, View } from 'react-native';

/** Percentages of the box it lies in. */
export type Place = { left: number; top: number };

export const at = ({ left, top }: Place) => ({ left: `${left}%`, top: `${top}%` }) as const;

/** A small light on a dark ground. */
export function Glow({ size, ...place }: Place & { size: number }) {
  const halo = `0 0 ${3 * size}px ${1.2 * size}px rgba(255,190,90,0.55)`;
  const dot = { width: size, height: size, borderRadius: size / 2, boxShadow: halo };
  return <View aria-hidden style={[styles.dot, at(place), dot]} />;
}

const styles = StyleSheet.create({ dot: { position: 'absolute', backgroundColor: '#FFD27A' } });
