/*
 * Lays out the photos of a message and opens the one that is pressed. A single photo gets a frame
 * worked out from its stored size, so the row has its height before the picture is there. Several
 * become square tiles in rows of two, the last of which counts the photos left over. Both ways end
 * in the same tile, which notes its own view in a shared ref before it hands the photo on.
 */
import { useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Attachment, Message } from '@/core/records';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { LONG_PRESS_MS } from '../longPress';
import { openedFrom } from '../viewer/openedFrom';
import { Photo } from './Photo';
import { photoFrame, WIDTH } from './sizes';

type Props = {
  message: Message;
  photos: Attachment[];
  /**
   * Without it the tiles are disabled, and a disabled Pressable answers neither a tap nor a hold.
   */
  onOpen?: (photo: Attachment) => void;
  onLongPress: () => void;
};

const SHOWN = 4;

/** One photo in its own shape, or the first four as tiles. */
export function PhotoGrid({ message, photos, onOpen, onLongPress }: Props) {
  // An empty list leaves this undefined and falls through to a grid without rows.
  const [first] = photos;
  const tile = { conversationId: message.conversationId, onOpen, onLongPress };
  if (first && photos.length === 1) {
    // A photo of 4000 × 3000 gets 240 × 180. The height is passed on as a ratio, so where maxWidth
    // narrows the tile, it gets lower too and keeps its shape.
    const { width, height } = photoFrame(first);
    return (
      <Tile
        {...tile}
        photo={first}
        label={`Photo: ${first.name}. Open`}
        style={[styles.single, { width, aspectRatio: width / height }]}
      />
    );
  }
  const shown = photos.slice(0, SHOWN);
  // Two photos leave the second slice empty; it is dropped, or the grid would show a gap below.
  // Three give a row of two and a row of one, which a bare tile fills up so that the photo stays
  // half as wide.
  const rows = [shown.slice(0, 2), shown.slice(2)].filter((row) => row.length > 0);
  return (
    <View style={styles.grid}>
      {rows.map((row, at) => (
        <View key={row[0]?.id} style={styles.row}>
          {row.map((photo, i) => {
            // Counts from 1 across both rows: the second tile of the second row is 1 * 2 + 1 + 1 =
            // 4. That tile alone can be veiled: of 7 photos it says +3, of exactly 4 the rest is 0
            // and it stays plain.
            const number = at * 2 + i + 1;
            return (
              <Tile
                key={photo.id}
                {...tile}
                photo={photo}
                label={`Photo ${number} of ${photos.length}. Open`}
                hidden={number === SHOWN ? photos.length - SHOWN : 0}
                style={styles.tile}
              />
            );
          })}
          {row.length === 1 && <View style={styles.tile} />}
        </View>
      ))}
    </View>
  );
}

type TileProps = Omit<Props, 'message' | 'photos'> & {
  conversationId: string;
  photo: Attachment;
  label: string;
  /** How many more photos there are behind this one. */
  hidden?: number;
  style: object;
};

function Tile({ conversationId, photo, label, hidden = 0, style, onOpen, onLongPress }: TileProps) {
  const { c } = useTheme();
  const view = useRef<View>(null);
  return (
    <Pressable
      ref={view}
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={!onOpen}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={onLongPress}
      onPress={() => {
        // Set before onOpen, so that what opens can already read which view it came from.
        openedFrom.current = view.current;
        onOpen?.(photo);
      }}
      style={[styles.photo, { backgroundColor: c.surface2 }, style]}
    >
      <Photo conversationId={conversationId} photo={photo} variant="preview" style={styles.fill} />
      {hidden > 0 && (
        <View aria-hidden style={[styles.fill, styles.veil]}>
          <Text display weight="bold" size={24} style={styles.more}>{`+${hidden}`}</Text>
        </View>
      )}
    </Pressable>
  );
}

const GAP = 4;

const styles = StyleSheet.create({
  // On a small phone a message has less room than that.
  single: { maxWidth: '100%', borderRadius: 14 },
  grid: { width: WIDTH, maxWidth: '100%', gap: GAP },
  row: { flexDirection: 'row', gap: GAP },
  tile: { flex: 1, aspectRatio: 1, borderRadius: 10 },
  photo: { overflow: 'hidden' },
  fill: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  veil: { backgroundColor: 'rgba(0,0,0,0.45)', alignItems: 'center', justifyContent: 'center' },
  more: { color: '#FFFFFF' },
});
