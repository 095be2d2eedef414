import { useEffect, useEffectEvent, useState } from 'react';
import { api } from '@/core/api';
import type { VideoPreview } from '@/core/records';
import type { WatchLink } from '@/rules';

const PAUSE_MS = 350;

type Lookup = { key: string; preview: VideoPreview | null; problem: string | null };

/** What the server knows of the video behind a link. It's asked when another video is meant, not for each letter. */
export function useVideoPreview(text: string, link: WatchLink | null) {
  const [found, setFound] = useState<Lookup | null>(null);
  const key = link && `${link.site}:${link.videoId}`;
  const textNow = useEffectEvent(() => text);
  useEffect(() => {
    if (!key) return;
    let isOver = false;
    const asked = textNow();
    const timer = setTimeout(async () => {
      const result = await api.watchPreview(asked);
      if (isOver) return;
      setFound({
        key,
        preview: result.ok ? result.data : null,
        problem: result.ok ? null : result.message,
      });
    }, PAUSE_MS);
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [key]);
  const current = found?.key === key ? found : null;
  return { isLooking: !current, preview: current?.preview, problem: current?.problem };
}
