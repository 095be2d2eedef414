/*
 * Shows the cropper while a crop is asked for, and nothing otherwise. Going back and `onGone`
 * answer null as Cancel does, so whoever awaits the crop isn't left waiting.
 */
import { Layer } from '../layers';
import { WhereAsked } from '../WhereAsked';
import { useCropJob } from './cropSquare';
import { PhotoCropper } from './PhotoCropper';

/** Draws what `cropSquare` asks for. */
export function PhotoCropperHost() {
  const job = useCropJob((s) => s.pending);
  if (!job) return null;
  const photo = job.question;
  return (
    <WhereAsked asked={job} onGone={() => job.answer(null)}>
      <Layer level="dialogs" modal keeps label="Move and scale" onBack={() => job.answer(null)}>
        <PhotoCropper key={photo.uri} photo={photo} onDone={job.answer} />
      </Layer>
    </WhereAsked>
  );
}
