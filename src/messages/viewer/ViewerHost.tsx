import { useEffect, useEffectEvent } from 'react';
import { useLater } from '@/ui/Later';
import { inform } from '@/ui/overlays';
import { useOnNextScreen } from '@/ui/useOnNextScreen';
import { closeViewers, useViewing } from './viewing';

const loadPhotoViewer = () => import('./PhotoViewer');
const loadVideoPlayer = () => import('./VideoPlayer');

/** Draws the photo viewer and the video player of whatever chat is open. Leaving the chat closes them. */
export function ViewerHost() {
  const { photos, video } = useViewing();
  useOnNextScreen(closeViewers);
  const viewer = useLoaded(loadPhotoViewer, photos !== null);
  const player = useLoaded(loadVideoPlayer, video !== null);
  return (
    <>
      {photos && viewer && <viewer.PhotoViewer {...photos} onClose={closeViewers} />}
      {video && player && <player.VideoPlayer {...video} onClose={closeViewers} />}
    </>
  );
}

/** Tells at once what can't be opened: nothing stands there that could say so later. */
function useLoaded<Loaded extends object>(load: () => Promise<Loaded>, wanted: boolean) {
  const { loaded, failed, tryAgain } = useLater(load, wanted);
  const giveUp = useEffectEvent(async () => {
    closeViewers();
    await inform("Couldn't open it", 'Check your connection and try again.');
    tryAgain();
  });
  useEffect(() => {
    if (failed) giveUp();
  }, [failed]);
  return loaded;
}
