import type { PictureSource } from './pictureProps';

/**
 * The server's pictures ask for headers, which an <img> can't send. So each is fetched once, and everybody who draws it
 * gets the same object URL. A picture on screen stays there when its URL is freed.
 */
const MOST_BYTES = 96 * 1024 * 1024;

/** The one used last is the last. */
const kept = new Map<string, { url: string; bytes: number }>();
let held = 0;

export function keptPicture({ uri }: PictureSource): string | undefined {
  const found = kept.get(uri);
  if (!found) return undefined;
  kept.delete(uri);
  kept.set(uri, found);
  return found.url;
}

function keep(uri: string, picture: Blob): string {
  const url = URL.createObjectURL(picture);
  kept.set(uri, { url, bytes: picture.size });
  held += picture.size;
  for (const oldest of kept.keys()) {
    if (held <= MOST_BYTES || oldest === uri) break;
    free(oldest);
  }
  return url;
}

function free(uri: string) {
  const found = kept.get(uri);
  if (!found) return;
  kept.delete(uri);
  held -= found.bytes;
  URL.revokeObjectURL(found.url);
}

type Tell = (url: string | null) => void;
const onTheirWay = new Map<string, { waiting: Set<Tell>; stop: AbortController }>();

/** Tells the address, or null for what the server doesn't give. Returns how to stop waiting: what nobody waits for any more is broken off. */
export function fetchPicture(source: PictureSource, tell: Tell): () => void {
  const { uri } = source;
  const known = onTheirWay.get(uri);
  const picture = known ?? { waiting: new Set<Tell>(), stop: new AbortController() };
  picture.waiting.add(tell);
  if (!known) {
    onTheirWay.set(uri, picture);
    load(source, picture.stop.signal).then((url) => {
      if (picture.stop.signal.aborted) return;
      onTheirWay.delete(uri);
      for (const each of picture.waiting) each(url);
    });
  }
  return () => {
    picture.waiting.delete(tell);
    if (picture.waiting.size > 0 || onTheirWay.get(uri) !== picture) return;
    onTheirWay.delete(uri);
    picture.stop.abort();
  };
}

const AGAIN_MS = 3000;
const LONGEST_WAIT_MS = 200;

/** What moves on screen goes first. In a fast scroll, many a picture is gone again before it would be asked for. */
const idle = () =>
  new Promise<unknown>((resolve) => {
    if ('requestIdleCallback' in window) requestIdleCallback(resolve, { timeout: LONGEST_WAIT_MS });
    else setTimeout(resolve);
  });

/** Without a connection it is asked for again, as long as somebody waits. */
async function load({ uri, headers }: PictureSource, signal: AbortSignal): Promise<string | null> {
  await idle();
  while (!signal.aborted) {
    try {
      const reply = await fetch(uri, { headers, signal });
      if (!reply.ok) return null;
      const picture = await reply.blob();
      return signal.aborted ? null : keep(uri, picture);
    } catch {
      await new Promise((resolve) => setTimeout(resolve, AGAIN_MS));
    }
  }
  return null;
}

/** At sign-out. */
export function forgetPictures() {
  for (const { stop } of onTheirWay.values()) stop.abort();
  onTheirWay.clear();
  [...kept.keys()].forEach(free);
}
