import { api } from '@/core/api';
import { useLookup } from '@/core/useLookup';
import type { WatchLink } from '@/rules';

const PAUSE_MS = 350;

/** What the server knows of the video behind a link. It's asked when another video is meant, not for each letter. */
export function useVideoPreview(text: string, link: WatchLink | null) {
  const video = link && `${link.site}:${link.videoId}`;
  const { answer, isLooking } = useLookup(video, () => api.watchPreview(text), PAUSE_MS);
  const current = isLooking ? undefined : answer;
  return {
    isLooking: !current,
    preview: current?.ok ? current.data : null,
    problem: current?.ok === false ? current.message : null,
  };
}
