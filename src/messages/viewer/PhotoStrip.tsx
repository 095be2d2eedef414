/*
 * Draws a horizontally scrolling row of thumbnails with the chosen one near its middle. A new
 * index or window width gives a new offset, to which an effect scrolls; scrolling in turn moves
 * the slice that gets drawn. Thumbnails are placed absolutely in a view as wide as the whole row,
 * so positions and scroll range hold while others come and go.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Attachment } from '@/core/records';
import { skipTab } from '@/platform/buttons';
import type { ViewerPhoto } from '@/rules/photoViewer';
import { reduceMotion } from '@/ui/motion';
import { Photo } from '../attachments/Photo';

type Props = {
  conversationId: string;
  photos: readonly ViewerPhoto<Attachment>[];
  index: number;
  onChoose: (index: number) => void;
};

const WIDTH = 56;
const GAP = 8;
const STEP = WIDTH + GAP;
/** So many thumbnails are drawn or removed together. */
const CHUNK = 8;

/** All photos in a row, however many there are: only those in sight are drawn. */
export function PhotoStrip({ conversationId, photos, index, onChoose }: Props) {
  const { width } = useWindowDimensions();
  const strip = useRef<ScrollView>(null);
  // Centres the chosen thumbnail: in a window 400 wide, index 10 gives 640 - 200 + 28 = 468. Near
  // the start the result would be negative, so it stops at 0.
  const middle = Math.max(0, index * STEP - width / 2 + WIDTH / 2);
  const [first, setFirst] = useState(() => firstDrawn(middle));
  const isOpen = useRef(false);
  useLayoutEffect(() => {
    // The first run jumps, as isOpen is still false; later ones glide unless motion is reduced.
    strip.current?.scrollTo({ x: middle, animated: isOpen.current && !reduceMotion() });
    isOpen.current = true;
  }, [middle]);
  // Leaves at least one spare chunk beyond the right edge: 400 wide and starting at 8, the slice
  // ends before 8 + 7 + 24 = 39.
  const last = first + Math.ceil(width / STEP) + 3 * CHUNK;
  return (
    <ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      accessibilityLabel="All photos"
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => setFirst(firstDrawn(nativeEvent.contentOffset.x))}
      style={styles.strip}
      contentContainerStyle={styles.content}
    >
      <View style={{ width: photos.length * STEP - GAP }}>
        {photos.slice(first, last).map(({ photo }, i) => {
          const at = first + i;
          const isCurrent = at === index;
          return (
            <Pressable
              key={photo.id}
              accessibilityRole="button"
              accessibilityLabel={`Photo ${at + 1} of ${photos.length}`}
              accessibilityState={{ selected: isCurrent }}
              {...(!isCurrent && skipTab)}
              onPress={() => onChoose(at)}
              style={[styles.thumbnail, { left: at * STEP }, isCurrent ? styles.current : styles.other]}
            >
              <Photo conversationId={conversationId} photo={photo} variant="preview" style={styles.picture} />
            </Pressable>
          );
        })}
      </View>
    </ScrollView>
  );
}

/**
 * Rounds down to a chunk, then goes one chunk back: 1200 / 64 / 8 is 2.34, which gives 8. The
 * result changes once in 512 of scrolling, so the events between set the same number and draw
 * nothing new.
 */
const firstDrawn = (offset: number) => Math.max(0, (Math.floor(offset / STEP / CHUNK) - 1) * CHUNK);

const styles = StyleSheet.create({
  strip: { alignSelf: 'stretch', height: 42, flexGrow: 0 },
  content: { flexGrow: 1, justifyContent: 'center' },
  thumbnail: {
    position: 'absolute',
    top: 0,
    width: WIDTH,
    height: 42,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: 'rgba(255,255,255,0.12)',
  },
  current: { borderWidth: 3, borderColor: '#FFA54A' },
  other: { opacity: 0.6 },
  picture: { width: '100%', height: '100%' },
});
