/*
 * Shows photos full screen, with a bar above and a counter, a button and the strip below. The
 * outer component settles the list and closes at once if it is empty; the inner one draws it. The
 * index is React state and decides which pages exist, while fades, drags and zoom run through
 * shared values that the animated styles here and in each page read. Back, the close button, a
 * long drag down and a deletion all end in the same close, which animates first and calls onClose
 * afterwards.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StripOnTop } from '@/calls/CallStrip';
import { useFreeTop } from '@/calls/freeTop';
import type { Attachment } from '@/core/records';
import { currentCopy } from '@/core/stores/changeMessage';
import { useStore } from '@/core/stores/store';
import { SystemBars } from '@/platform/SystemBars';
import { onViewerKeys } from '@/platform/viewerKeys';
import { useWindowSize } from '@/platform/windowSize';
import type { ViewerPhoto } from '@/rules/photoViewer';
import { Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { reduceMotion } from '@/ui/motion';
import { PhotoStrip } from './PhotoStrip';
import { photosToView } from './photoList';
import { useViewerMotion } from './useViewerMotion';
import { ViewerTop } from './ViewerTop';
import type { PhotosToView } from './viewing';
import { ZoomPage } from './ZoomPage';

type Props = PhotosToView & { onClose: () => void };

/** The photos of a chat, one to a page. Which they are is settled when it opens, but nobody goes on looking at a deleted one. */
export function PhotoViewer(props: Props) {
  const { onClose } = props;
  const [{ list, start }] = useState(() => photosToView(props));
  const isEmpty = list.length === 0;
  // The parent's state can't be changed while this renders, so an empty list is reported from an
  // effect, and nothing is drawn until then.
  useEffect(() => {
    if (isEmpty) onClose();
  }, [isEmpty, onClose]);
  // A component of its own, so that its hooks start with at least one photo and a valid start.
  return isEmpty ? null : <Viewer {...props} photos={list} start={start} />;
}

type ViewerProps = Props & { photos: ViewerPhoto<Attachment>[]; start: number };

function Viewer({ message, photos, start, chatName, onShowInChat, onClose }: ViewerProps) {
  const { conversationId } = message;
  const window = useWindowSize();
  const insets = useSafeAreaInsets();
  const top = useFreeTop();
  // What is left for the photo once the top, the bottom inset and 200 more are taken off: 800 high
  // with 40 and 20 leaves 540. A very low window still gets 120, so the box can't shrink to
  // nothing or turn negative.
  const boxHeight = Math.max(120, window.height - top - insets.bottom - 200);
  const { index, turnTo, zoomBy, close, gesture, motion } = useViewerMotion({
    ...window,
    boxHeight,
    photos,
    start,
    onClose,
  });
  const { shown, drop } = motion;
  const less = reduceMotion();
  // Dragging down lets the chat through: a drop of 100 gives 0.8, and from 400 on it stays at 0.2.
  // Multiplying by shown makes the same style serve opening and closing.
  const backdrop = useAnimatedStyle(() => ({ opacity: shown.get() * Math.max(0.2, 1 - drop.get() / 500) }));
  const pages = useAnimatedStyle(() => {
    // With a frame to grow from, ZoomPage does the growing, so the pages stay opaque and unscaled
    // here. Without one they fade and scale from 0.94 to 1, or just fade when motion is reduced.
    const grows = motion.from.get() !== null;
    return {
      opacity: grows ? 1 : shown.get(),
      transform: [{ translateY: drop.get() }, { scale: grows || less ? 1 : 0.94 + 0.06 * shown.get() }],
    };
  });
  // The bars go sooner than the backdrop: half gone at a drop of 75, wholly at 150.
  const bars = useAnimatedStyle(() => ({ opacity: shown.get() * (1 - Math.min(1, drop.get() / 150)) }));

  // An effect event sees the index of the latest render, so the listener needn't be registered
  // again for each page. Stepping before the first photo or past the last is harmless: turnTo
  // limits the number and then finds nothing to change.
  const onKey = useEffectEvent((key: 'before' | 'after') => turnTo(index + (key === 'after' ? 1 : -1)));
  const onZoom = useEffectEvent(zoomBy);
  // A layer draws its content later than this component.
  const [view, setView] = useState<View | null>(null);
  // Runs with null first and again when the ref delivers the view. Were the view kept in a plain
  // ref, nothing would start this second run.
  useEffect(() => onViewerKeys(view, onKey, onZoom), [view]);

  const current = photos[index];
  // The message of the photo now in the middle, not the tapped one: its fields overwrite those of
  // message in the spread. Turning the page therefore also changes which message is watched.
  const isDeleted = useStore(() => currentCopy({ ...message, ...current?.message }).deleted);
  const onDeleted = useEffectEvent(() => void close());
  // Covers a deletion while the photo is being looked at as well as turning to one deleted
  // earlier. Other photos in the list may be deleted without closing the viewer.
  useEffect(() => {
    if (isDeleted) onDeleted();
  }, [isDeleted]);
  if (!current) return null;
  const { photo } = current;
  // At most three pages exist at a time: index 4 draws 3, 4 and 5, index 0 just 0 and 1. The lower
  // limit matters, because slice would count -1 from the end.
  const neighbours = photos.slice(Math.max(0, index - 1), index + 2);
  return (
    <Layer level="dialogs" modal label={photo.name} onBack={close}>
      <View ref={setView} role="dialog" aria-label="Photos" style={styles.fill}>
        <SystemBars ink="light" />
        <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, backdrop]} />
        <GestureDetector gesture={gesture}>
          <Animated.View collapsable={false} style={[StyleSheet.absoluteFill, styles.pages, pages]}>
            {neighbours.map((each) => {
              // The place in the whole list, not among the neighbours, since ZoomPage compares it
              // with the shared place. Looking it up by identity works because slice keeps the
              // same objects.
              const at = photos.indexOf(each);
              return (
                <ZoomPage
                  key={each.photo.id}
                  conversationId={conversationId}
                  photo={each.photo}
                  at={at}
                  active={at === index}
                  width={window.width}
                  boxHeight={boxHeight}
                  motion={motion}
                />
              );
            })}
          </Animated.View>
        </GestureDetector>
        <Animated.View style={[styles.top, { paddingTop: top + 6 }, bars]}>
          <View style={styles.strip}>
            <StripOnTop />
          </View>
          <ViewerTop
            conversationId={conversationId}
            shown={current}
            chatName={chatName ?? null}
            onClose={() => close()}
          />
        </Animated.View>
        <Animated.View
          pointerEvents="box-none"
          style={[styles.bottom, { paddingBottom: insets.bottom + 12 }, bars]}
        >
          <View style={styles.row}>
            {photos.length > 1 && (
              <Text accessibilityLiveRegion="polite" size={13} style={styles.counter}>
                {`${index + 1} of ${photos.length}`}
              </Text>
            )}
            {onShowInChat && (
              <Pressable
                accessibilityRole="button"
                onPress={() => close(() => onShowInChat(current.message.id))}
                style={({ pressed }) => [styles.showInChat, pressed && styles.pressed]}
              >
                <Text weight="bold" size={14} style={styles.white}>
                  Show in chat
                </Text>
              </Pressable>
            )}
          </View>
          {photos.length > 1 && (
            <PhotoStrip conversationId={conversationId} photos={photos} index={index} onChoose={turnTo} />
          )}
        </Animated.View>
      </View>
    </Layer>
  );
}

/** The photo shows through, and white text stays readable on it. */
const BAR = 'rgba(0,0,0,0.45)';

const styles = StyleSheet.create({
  fill: { flex: 1 },
  backdrop: { backgroundColor: '#0E0908' },
  pages: { overflow: 'hidden' },
  top: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: BAR },
  strip: { position: 'absolute', top: 0, left: 0, right: 0 },
  bottom: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    gap: 6,
    backgroundColor: BAR,
  },
  // Side by side, they leave the photo uncovered.
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  white: { color: '#FFFFFF' },
  counter: { color: '#FFFFFF', fontVariant: ['tabular-nums'] },
  showInChat: {
    minHeight: 40,
    justifyContent: 'center',
    borderRadius: 20,
    paddingHorizontal: 18,
    backgroundColor: 'rgba(255,255,255,0.16)',
  },
  pressed: { opacity: 0.7 },
});
