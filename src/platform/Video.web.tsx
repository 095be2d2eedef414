/*
 * Fetches the whole video with its headers, puts it behind an object URL and plays that in a
 * `video` element. `onState` hears of loading first, then of playing or failure. One abort signal,
 * fired on unmount, ends the fetch and frees the video.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import type { VideoProps } from './videoProps';

/** A browser's player sends no headers, so it gets the video once all of it is here. */
export function Video({ source, onState, hushed, style }: VideoProps) {
  const [url, setUrl] = useState<string>();
  const player = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    // Before the video is here there is no element to pause; `autoPlay` then keeps it from
    // starting.
    if (hushed) player.current?.pause();
  }, [hushed]);
  const load = useEffectEvent(async (signal: AbortSignal) => {
    onState('loading');
    try {
      const reply = await fetch(source.uri, { headers: source.headers, signal });
      if (!reply.ok) return onState('failed');
      const video = URL.createObjectURL(await reply.blob());
      // An object URL holds its data in memory until it's revoked, so it's given back when the
      // component goes.
      signal.addEventListener('abort', () => URL.revokeObjectURL(video));
      setUrl(video);
    } catch {
      // Leaving makes the fetch reject as well, which is no failure to tell of.
      if (!signal.aborted) onState('failed');
    }
  });
  useEffect(() => {
    const leaving = new AbortController();
    load(leaving.signal);
    return () => leaving.abort();
  }, []);
  return (
    <View style={style}>
      {url && (
        // biome-ignore lint/a11y/useMediaCaption: somebody's own video has none
        <video
          ref={player}
          src={url}
          controls
          autoPlay={!hushed}
          playsInline
          onPlaying={() => onState('playing')}
          onError={() => onState('failed')}
          style={{ width: '100%', height: '100%', objectFit: 'contain' }}
        />
      )}
    </View>
  );
}
