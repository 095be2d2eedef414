import { isShown, useCall } from '@/calls/engine/useCall';
import { UnderStrip } from '@/calls/UnderStrip';
import { Layer } from '@/ui/layers';
import { useCropJob } from '@/ui/photos/cropSquare';
import { PhotoCropper } from '@/ui/photos/PhotoCropper';
import { WhereAsked } from '@/ui/WhereAsked';

/** Draws what `cropSquare` asks for. It fills the window, so a running call shows in it, too. */
export function PhotoCropperHost() {
  const job = useCropJob((s) => s.pending);
  const isInCall = useCall(isShown);
  if (!job) return null;
  const photo = job.question;
  return (
    <WhereAsked asked={job} onGone={() => job.answer(null)}>
      <Layer level="dialogs" modal keeps label="Move and scale" onBack={() => job.answer(null)}>
        <UnderStrip when={isInCall}>
          <PhotoCropper key={photo.uri} photo={photo} onDone={job.answer} />
        </UnderStrip>
      </Layer>
    </WhereAsked>
  );
}
