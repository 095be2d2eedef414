import { useOnNextScreen } from '@/ui/front';
import { PhotoViewer } from './PhotoViewer';
import { VideoPlayer } from './VideoPlayer';
import { closeViewers, useViewing } from './viewing';

/** Draws the photo viewer and the video player of whatever chat is open. Leaving the chat closes them. */
export function ViewerHost() {
  const { photos, video } = useViewing();
  useOnNextScreen(closeViewers);
  return (
    <>
      {photos && <PhotoViewer {...photos} onClose={closeViewers} />}
      {video && <VideoPlayer {...video} onClose={closeViewers} />}
    </>
  );
}
