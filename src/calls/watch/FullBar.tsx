/*
 * Holds the state that shows and hides the controls over a full-window video, and draws those
 * controls. The parent calls `useFullBar` and hands its result back as `bar`. Focus within the bar
 * then restarts the hide timer, while a drag or open reactions hold it off. `FullBar` itself
 * doesn't look at `isShown`, so whoever renders it must.
 */
import { useEffect, useRef, useState } from 'react';
import { type PointerEvent, StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { WatchState } from '@/core/records';
import { IconButton, Text } from '@/ui/controls';
import { OwnButtons } from '../OwnButtons';
import { FireflyButton, ReactionButtons } from './Firefly';
import type { PlayerState } from './playerSync';
import { askStop, type Steering } from './useSteering';
import { WatchControls } from './WatchControls';
import { WatchPill } from './WatchPill';
import { look } from './watchLook';

const HIDE_MS = 3500;
/** A mouse that moves is noted so often. */
const MOVING_MS = 500;

type FullBarState = ReturnType<typeof useFullBar>;

/** The controls over a video that fills the window go when nobody uses them, and come back with every change of it. */
export function useFullBar(isFull: boolean, isHeld: boolean, seq: number) {
  const [isShown, setIsShown] = useState(true);
  const [wasFull, setWasFull] = useState(isFull);
  const [isReacting, setIsReacting] = useState(false);
  const [isDragging, setIsDragging] = useState(false);
  const [touches, setTouches] = useState(0);
  const [height, setHeight] = useState(0);
  // A ref, because noting the time needs no render.
  const movedAt = useRef(0);
  // Set during the render and not in an effect, so that no frame appears with the old state after
  // the switch. `setWasFull` makes the two equal, which keeps this from repeating.
  if (isFull !== wasFull) {
    setWasFull(isFull);
    setIsShown(true);
    setIsReacting(false);
  }
  // No timer runs while one of these holds, and hidden controls need none. When the last of them
  // ends, the wait starts anew with its full 3.5 seconds.
  const stays = !isFull || !isShown || isHeld || isReacting || isDragging;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change and each touch begins the wait anew
  useEffect(() => {
    if (stays) return;
    const timer = setTimeout(() => setIsShown(false), HIDE_MS);
    return () => clearTimeout(timer);
  }, [stays, seq, touches]);
  return {
    isShown,
    toggle: () => setIsShown(!isShown),
    /** While a mouse moves, they stay. A finger taps. */
    pointed({ nativeEvent }: PointerEvent) {
      const now = Date.now();
      // Shown controls drop moves within 500 ms of the last noted one, which saves renders: of
      // moves at 0, 200 and 600 ms, the first and last count. While they are hidden, every mouse
      // move passes and brings them back at once.
      if (nativeEvent.pointerType !== 'mouse' || (isShown && now - movedAt.current < MOVING_MS)) return;
      movedAt.current = now;
      setIsShown(true);
      setTouches((times) => times + 1);
    },
    isReacting,
    setIsReacting,
    setIsDragging,
    // The count is only there to change, as a dependency of the effect above.
    touched: () => setTouches((times) => times + 1),
    height,
    setHeight,
  };
}

type Props = {
  watch: WatchState;
  player: PlayerState;
  steering: Steering;
  bar: FullBarState;
  /** How much of the window the chat has beside it. */
  right: number;
  onChat: () => void;
  onChange: () => void;
  onExit?: () => void;
};

/**
 * `right` also tells whether the chat is open. Above 0, the bar ends at the chat, drops the
 * window's inset on that side and leaves out the chat and firefly buttons. With an inset of 44,
 * the right padding is 64 without the chat and 20 with it.
 */
export function FullBar({ watch, player, steering, bar, right, onChat, onChange, onExit }: Props) {
  const insets = useSafeAreaInsets();
  const { isReacting, setIsReacting } = bar;
  // Open reactions take the buttons for changing and stopping out of the row. `WatchControls`
  // still gets `steering` as it is.
  const maySteer = steering.maySteer && !isReacting;
  return (
    <Animated.View
      entering={FadeIn.duration(160)}
      exiting={FadeOut.duration(160)}
      onFocus={bar.touched}
      onLayout={({ nativeEvent }) => bar.setHeight(nativeEvent.layout.height)}
      style={[
        styles.bar,
        {
          right,
          paddingLeft: insets.left + 20,
          paddingRight: (right > 0 ? 0 : insets.right) + 20,
          paddingBottom: insets.bottom + 10,
        },
      ]}
    >
      <View style={styles.row}>
        <Text weight="bold" numberOfLines={1} style={styles.title}>
          {watch.title}
        </Text>
        {isReacting ? (
          <ReactionButtons onDone={() => setIsReacting(false)} />
        ) : (
          // The chat has both.
          right === 0 && (
            <>
              <IconButton name="chats" label="Write in the chat" color={look.ink} box={44} onPress={onChat} />
              <FireflyButton label="Send a firefly reaction" onPress={() => setIsReacting(true)} />
            </>
          )
        )}
        {maySteer && (
          <>
            <IconButton name="swapVideo" label="Change video" color={look.ink} box={44} onPress={onChange} />
            <WatchPill label="Stop watching" about="Stop watching, for everyone" onPress={askStop} />
          </>
        )}
        <OwnButtons />
        {onExit && (
          <IconButton name="minimize" label="Leave full screen" color={look.ink} box={44} onPress={onExit} />
        )}
      </View>
      <WatchControls
        compact
        watch={watch}
        player={player}
        steering={steering}
        onDragging={bar.setIsDragging}
      />
    </Animated.View>
  );
}

/**
 * The `right` of 0 is a default that the inline style in `FullBar` overrides.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: 8,
    backgroundColor: 'rgba(12,8,6,0.6)',
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1, color: look.ink },
});
