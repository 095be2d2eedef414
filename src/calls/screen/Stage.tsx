import { useWindowSize } from '@/platform/windowSize';
import { type CallTile, useCall } from '../engine/useCall';
import { SMALL_VIDEO_GAP, smallVideo } from '../watch/smallVideo';
import {
  arrivingIds,
  firstRemote,
  isAnswered,
  ownTile,
  ringingIds,
  sharing,
  useCallChat,
  useIsCaller,
  useMyId,
  usePersonOf,
} from './callFacts';
import { FaceToFace } from './FaceToFace';
import { Grid } from './Grid';
import { SharedScreen } from './SharedScreen';
import { useCallSpace } from './useCallSpace';
import { useSharedVideo } from './useWatchForm';

type Props = { pinned: string | null; onPin: (id: string) => void };

/** Who is in the call, in the form that shows most of them. */
export function Stage({ pinned, onPin }: Props) {
  const call = useCall((s) => s.call);
  const tiles = useCall((s) => s.tiles);
  const cameraOn = useCall((s) => s.cameraOn);
  const isGroup = useCallChat()?.kind === 'group';
  const personOf = usePersonOf();
  const meId = useMyId();
  const { landscape, top, bottom, insets } = useCallSpace();
  const { width } = useWindowSize();
  const isWatching = useSharedVideo() !== null;
  // Upright, it's small in the corner above them: over a tile, it would hide a face.
  const video = isWatching && !landscape ? SMALL_VIDEO_GAP + smallVideo(width).height : 0;
  const me = useMeAlone();
  const isCaller = useIsCaller();

  const shared = sharing(tiles);
  if (shared?.screen) {
    return <SharedScreen sharer={shared} screen={shared.screen} tiles={tiles} personOf={personOf} />;
  }
  const answered = isAnswered(call, tiles);
  const myCamera = ownTile(tiles)?.camera;
  // The camera opens a moment after the call has begun.
  const isPreview = !answered && cameraOn && (isCaller || Boolean(myCamera));
  if (!isGroup || isPreview) {
    return (
      <FaceToFace
        partner={firstRemote(tiles)}
        myCamera={isWatching ? null : myCamera}
        preview={isPreview ? myCamera : null}
        ringing={!answered}
        personOf={personOf}
      />
    );
  }
  const here = tiles.length > 0 ? tiles : me;
  return (
    <Grid
      tiles={here}
      ringing={call ? ringingIds(call, meId) : []}
      arriving={call ? arrivingIds(call, here) : []}
      personOf={personOf}
      pinned={pinned}
      onPin={onPin}
      top={top + video}
      bottom={bottom}
      left={insets.left}
      right={insets.right}
    />
  );
}

/** Until a group's room is joined, I'm the only one who is certain to be there. */
function useMeAlone(): CallTile[] {
  const userId = useMyId();
  const micMuted = useCall((s) => !s.micOn);
  if (!userId) return [];
  return [{ userId, local: true, camera: null, screen: null, micMuted, speaking: false }];
}
