import { Layer } from '../layers';
import { useCropJob } from './cropSquare';

/** Draws what `cropSquare` asks for. */
export function PhotoCropperHost() {
  const job = useCropJob((s) => s.pending);
  if (!job) return null;
  const { photo, Cropper } = job.question;
  return (
    <Layer level="dialogs" modal label="Move and scale" onBack={() => job.answer(null)}>
      <Cropper key={photo.uri} photo={photo} onDone={job.answer} />
    </Layer>
  );
}
