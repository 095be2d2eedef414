import { useVideoPlayer, VideoView } from 'expo-video';
import type { VideoProps } from './videoProps';

/** Streams and plays at once, with the phone's own controls, which tell of a failure too. */
export function Video({ source, style }: VideoProps) {
  const player = useVideoPlayer(source, (created) => {
    created.loop = false;
    created.play();
  });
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
