/*
 * Draws a video's progress and turns touches on it into times in seconds. A grant notes where the
 * bar begins on the page, moves report the time under the finger through onDrag, and a release
 * hands the final time to onSeek. The bar never moves the video itself: the position it shows is
 * the one its parent passes in.
 */
import { useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { heldStyle, sliderKeys } from '@/platform/buttons';
import { videoTime } from '@/rules';
import { look } from './watchLook';

type Props = {
  /** In seconds. */
  position: number;
  /** 0 while nobody knows it. */
  length: number;
  maySteer: boolean;
  /** Where the finger is, and null when it was taken away from the bar. */
  onDrag: (to: number | null) => void;
  onSeek: (to: number) => void;
  onStep: (to: 'back' | 'forward') => void;
};

/**
 * The knob's travel is the bar's width less this, so it stays inside: on a bar of 314, halfway
 * puts its left edge at 150.
 */
const KNOB = 14;

/** How far the video is. Who may steer it drags it elsewhere for everybody. */
export function SeekBar({ position, length, maySteer, onDrag, onSeek, onStep }: Props) {
  const [width, setWidth] = useState(0);
  const left = useRef(0);
  // An unknown length leaves nothing to scale by, so there is no knob and no dragging then.
  const canDrag = maySteer && length > 0;
  const part = length > 0 ? Math.min(1, Math.max(0, position / length)) : 0;
  // With a length of 200, a bar of 300 that begins at 20 and a finger at 170, this gives 100. Past
  // either end it stays at 0 or 200.
  const timeAt = ({ nativeEvent }: GestureResponderEvent) =>
    Math.min(1, Math.max(0, (nativeEvent.pageX - left.current) / width)) * length;
  return (
    <View
      accessible
      tabIndex={0}
      accessibilityRole="adjustable"
      accessibilityLabel="Where in the video, for everyone"
      aria-valuemin={0}
      aria-valuemax={Math.round(length)}
      aria-valuenow={Math.round(position)}
      aria-valuetext={`${videoTime(position)} of ${length > 0 ? videoTime(length) : 'unknown'}`}
      {...sliderKeys((by) => onStep(by > 0 ? 'forward' : 'back'))}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        // The views inside take no touches, so locationX counts from the bar's own edge.
        left.current = event.nativeEvent.pageX - event.nativeEvent.locationX;
        if (canDrag) onDrag(timeAt(event));
      }}
      onResponderMove={(event) => canDrag && onDrag(timeAt(event))}
      onResponderRelease={(event) => {
        // Somebody who may not steer still gets a call to onSeek, though onDrag was never called
        // for the touch.
        if (canDrag || !maySteer) onSeek(timeAt(event));
      }}
      onResponderTerminate={() => onDrag(null)}
      style={[styles.bar, heldStyle]}
    >
      <View pointerEvents="none" style={styles.track}>
        <View style={[styles.played, { width: `${part * 100}%` }]} />
      </View>
      {canDrag && (
        <View pointerEvents="none" style={[styles.knob, { left: part * Math.max(0, width - KNOB) }]} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { height: 28, justifyContent: 'center' },
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(245,237,230,0.25)' },
  played: { height: 4, backgroundColor: look.accent },
  knob: {
    position: 'absolute',
    width: KNOB,
    height: KNOB,
    borderRadius: KNOB / 2,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 1px 4px rgba(0,0,0,0.5)',
  },
});
