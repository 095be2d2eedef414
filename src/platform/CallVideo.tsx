import { useEffect, useEffectEvent } from 'react';
import type { CallVideoProps, CallVideoTrack } from './callVideoProps';
import { useScreenOn } from './screenOn';

type Library = typeof import('@livekit/react-native');
type Reference = NonNullable<Parameters<Library['VideoTrack']>[0]['trackRef']>;

const references = new WeakMap<CallVideoTrack, Reference>();

/** The view starts anew for each new reference, so a track keeps its own. It reads the track itself and nothing else. */
function referenceTo(track: CallVideoTrack): Reference {
  const known = references.get(track);
  if (known) return known;
  const reference = { publication: { track } } as unknown as Reference;
  references.set(track, reference);
  return reference;
}

export function CallVideo({ track, style, mirror, contain, zOrder, onSeen }: CallVideoProps) {
  const tell = useEffectEvent(() => onSeen?.());
  // biome-ignore lint/correctness/useExhaustiveDependencies: told anew for each track
  useEffect(tell, [track]);
  useScreenOn();
  // The library is big. Imported above, it would start with the first screen that could show a video.
  const { VideoTrack }: Library = require('@livekit/react-native');
  return (
    <VideoTrack
      key={track.sid ?? 'local'}
      trackRef={referenceTo(track)}
      style={style}
      mirror={mirror}
      objectFit={contain ? 'contain' : 'cover'}
      zOrder={zOrder}
    />
  );
}
