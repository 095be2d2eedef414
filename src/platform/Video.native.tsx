import { useEvent } from 'expo';
import { useVideoPlayer, type VideoPlayerStatus, VideoView } from 'expo-video';
import { useEffect, useEffectEvent } from 'react';
import { nativeModule } from './nativeModule';
import type { VideoProps, VideoState } from './videoProps';

/** It's idle before it loads, and again at the video's end. */
const STATES: Partial<Record<VideoPlayerStatus, VideoState>> = {
  loading: 'loading',
  readyToPlay: 'playing',
  error: 'failed',
};

/** Streams and plays at once, with the phone's own controls. These tell of neither waiting nor failure. */
export function Video({ source, onState, hushed, style }: VideoProps) {
  const player = useVideoPlayer(source, (created) => {
    created.loop = false;
    created.play();
  });
  useEffect(() => {
    if (hushed) player.pause();
  }, [hushed, player]);
  useEffect(() => {
    const headphones = nativeModule?.addListener('unplugged', () => player.pause());
    return () => headphones?.remove();
  }, [player]);
  const { status } = useEvent(player, 'statusChange', { status: player.status });
  const tell = useEffectEvent(onState);
  useEffect(() => {
    const state = STATES[status];
    if (state) tell(state);
  }, [status]);
  return (
    <VideoView
      player={player}
      contentFit="contain"
      nativeControls
      fullscreenOptions={{ enable: true }}
      style={style}
    />
  );
}
