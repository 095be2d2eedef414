/*
 * Fills a box of the given height with a profile's picture, or with four fixed stars on a dark
 * ground. The box is hidden from screen readers, being decoration only.
 */
import { StyleSheet, View } from 'react-native';
import type { ProfileView } from '@/core/records';
import { Picture } from '@/platform/Picture';
import { headerSource } from '@/ui/pictures';

type Props = {
  userId: string;
  header: ProfileView['header'];
  height: number;
  /** A picked picture that isn't saved yet. */
  localUri?: string | null;
};

/**
 * Places are shares of the box and sizes are fixed. `left` doubles as the React key, so no two
 * stars may have the same one.
 */
const STARS = [
  { left: '18%', top: '30%', size: 3 },
  { left: '62%', top: '22%', size: 2 },
  { left: '78%', top: '60%', size: 3 },
  { left: '40%', top: '68%', size: 2 },
] as const;

/** The picture over a profile; without one, a piece of the night sky. */
export function ProfileHeaderImage({ userId, header, height, localUri }: Props) {
  // A picked picture goes before the saved one; with neither, `source` is falsy and the stars are
  // drawn.
  const source = localUri ? { uri: localUri } : header && headerSource(userId, header.version);
  return (
    <View aria-hidden style={[styles.box, { height }]}>
      {source ? (
        <Picture source={source} focus={header?.focus} fadeMs={150} style={StyleSheet.absoluteFill} />
      ) : (
        STARS.map(({ left, top, size }) => (
          <View key={left} style={[styles.star, { left, top, width: size, height: size }]} />
        ))
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: '100%', overflow: 'hidden', backgroundColor: '#2A1A33' },
  star: { position: 'absolute', borderRadius: 2, backgroundColor: '#FFD59A', opacity: 0.85 },
});
