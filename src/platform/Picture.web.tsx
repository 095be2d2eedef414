/*
 * Draws a picture as an `img` in a box that clips it. A source without headers is left to the
 * browser by its address; one with headers comes from the kept pictures or is fetched in an
 * effect, and the `img` exists only once there is a url.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { fetchPicture, keptPicture } from './pictureCache.web';
import type { PictureProps } from './pictureProps';

/** Another picture begins anew: nothing of the one before is shown while it loads. */
export const Picture = (props: PictureProps) => <Drawn key={props.source.uri} {...props} />;

function Drawn(props: PictureProps) {
  const { source, fit = 'cover', focus = 50, fadeMs = 0, blur, label, onLoad, onError, style } = props;
  const [url, setUrl] = useState(() => (source.headers ? keptPicture(source) : source.uri));
  // With a url at mount the picture is opaque at once and doesn't fade; a fetched one starts at
  // opacity 0 and fades in when it has loaded.
  const [shown, setShown] = useState(url !== undefined);
  const missing = url === undefined;
  const arrive = useEffectEvent((now: string | null) => (now === null ? onError?.() : setUrl(now)));
  // What `fetchPicture` returns becomes the effect's cleanup, which runs on unmount and also once
  // the url has arrived, as `missing` changes then.
  useEffect(() => (missing ? fetchPicture(source, arrive) : undefined), [missing, source]);
  return (
    <View
      role={label === undefined ? undefined : 'img'}
      aria-label={label}
      style={[{ overflow: 'hidden' }, style]}
    >
      {!missing && (
        <img
          src={url}
          alt=""
          draggable={false}
          onLoad={() => {
            setShown(true);
            onLoad?.();
          }}
          onError={() => {
            // A browser would draw its own sign for it.
            setShown(false);
            onError?.();
          }}
          style={{
            position: 'absolute',
            inset: 0,
            width: '100%',
            height: '100%',
            objectFit: fit,
            objectPosition: `50% ${focus}%`,
            filter: blur ? `blur(${blur}px)` : undefined,
            opacity: shown ? 1 : 0,
            transition: `opacity ${fadeMs}ms`,
          }}
        />
      )}
    </View>
  );
}
