/*
 * Shows a call's video track in the browser, in a video element that fills a clipped frame and
 * holds the track from mount until unmount or the next track.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CallVideoProps } from './callVideoProps';

/** The track fits its size to the element that shows it, and rests while none can be seen. */
export function CallVideo({ track, style, mirror, contain, zOrder, onSeen }: CallVideoProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const element = video.current;
    if (!element) return;
    track.attach(element);
    // With a new track, React runs this for the old one before the effect attaches the next.
    return () => {
      track.detach(element);
    };
  }, [track]);
  // Browsers let a muted video start without a touch.
  return (
    <View style={[styles.frame, { zIndex: zOrder }, style]}>
      <video
        ref={video}
        muted
        autoPlay
        playsInline
        onLoadedData={onSeen}
        style={{
          width: '100%',
          height: '100%',
          objectFit: contain ? 'contain' : 'cover',
          transform: mirror ? 'scaleX(-1)' : undefined,
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
