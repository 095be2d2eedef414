import { usePathname } from 'expo-router';
import { useEffect, useState } from 'react';
import { inform } from '@/ui/overlays';
import { closeViewers, useViewing } from './viewing';

const loadPhotoViewer = () => import('./PhotoViewer');
const loadVideoPlayer = () => import('./VideoPlayer');

/** Draws the photo viewer and the video player of whatever chat is open. Leaving the chat closes them. */
export function ViewerHost() {
  const { photos, video } = useViewing();
  const path = usePathname();
  // biome-ignore lint/correctness/useExhaustiveDependencies: another path is another screen
  useEffect(() => closeViewers, [path]);
  const viewer = useLoaded(loadPhotoViewer, photos !== null);
  const player = useLoaded(loadVideoPlayer, video !== null);
  return (
    <>
      {photos && viewer && <viewer.PhotoViewer {...photos} onClose={closeViewers} />}
      {video && player && <player.VideoPlayer {...video} onClose={closeViewers} />}
    </>
  );
}

/** Loaded at first use, and tried again at the next one. */
function useLoaded<Module>(load: () => Promise<Module>, wanted: boolean): Module | null {
  const [loaded, setLoaded] = useState<{ module: Module } | null>(null);
  const missing = wanted && !loaded;
  useEffect(() => {
    if (!missing) return;
    load().then(
      (module) => setLoaded({ module }),
      () => {
        closeViewers();
        inform("Couldn't open it", 'Check your connection and try again.');
      },
    );
  }, [missing, load]);
  return loaded?.module ?? null;
}
