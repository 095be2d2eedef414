import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import type { PlayerPageProps } from './playerPageProps';

type Page = Window & { quivelWatch?: (command: object) => void };

/** The page that plays shared videos. Only what comes from that frame, and from the server's origin, is heard. */
export function PlayerPage({ ref, url, onMessage }: PlayerPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const hear = useEffectEvent((event: MessageEvent) => {
    const isOurs =
      event.source === frame.current?.contentWindow && event.origin === new URL(url, location.href).origin;
    if (isOurs) onMessage(event.data);
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);
  useImperativeHandle(ref, () => ({
    send(command) {
      (frame.current?.contentWindow as Page | null | undefined)?.quivelWatch?.({
        quivel: 'watch',
        ...command,
      });
    },
  }));
  return (
    <iframe
      ref={frame}
      src={url}
      title="Video"
      allow="autoplay; encrypted-media"
      // What lies over the video takes its place for keyboard and screen reader.
      tabIndex={-1}
      style={{ width: '100%', height: '100%', border: 0, background: '#000000' }}
    />
  );
}
