import { Pressable, StyleSheet } from 'react-native';
import { Picture } from '@/platform/Picture';
import { gifSize, gifUrl } from '@/rules';
import { useTheme } from '@/ui/theme';
import type { CardProps } from './cards';
import { LONG_PRESS_MS } from './longPress';

const BOX = 220;
/** A strip of a few lines is still there to be held. */
const MIN_SIDE = 44;

/** A moving picture, alone or in a bubble under what it answers. */
export function GifView({ message, onLongPress }: CardProps) {
  const { c } = useTheme();
  const { gif } = message;
  if (!gif) return null;
  const size = gifSize(gif, BOX);
  const width = Math.max(MIN_SIDE, size.width);
  const height = Math.max(MIN_SIDE, size.height);
  const uri = gifUrl(gif.id, 'full');
  return (
    <Pressable
      tabIndex={-1}
      accessibilityRole="image"
      accessibilityLabel={`GIF: ${gif.title}`}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={onLongPress}
      style={[styles.gif, { width, aspectRatio: width / height, backgroundColor: c.surface2 }]}
    >
      {uri !== '' && <Picture source={{ uri }} style={styles.fill} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  gif: { maxWidth: '100%', borderRadius: 16, overflow: 'hidden' },
  fill: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
});
