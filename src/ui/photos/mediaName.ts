type Picked = { fileName?: string | null; mimeType?: string; type?: string | null };

const VIDEO_ENDINGS: Record<string, string> = { 'video/quicktime': 'mov', 'video/webm': 'webm' };

/** A file name whose ending says what the file is, also for what the phone gave no name. */
export function mediaName({ fileName, mimeType, type }: Picked, at: number): string {
  if (type === 'video') {
    const name = fileName?.replace(/\.[^.]*$/, '') || `Video ${at + 1}`;
    return `${name}.${VIDEO_ENDINGS[mimeType ?? ''] ?? 'mp4'}`;
  }
  const jpeg = (mimeType ?? 'image/jpeg') === 'image/jpeg';
  if (fileName) return jpeg ? fileName.replace(/\.hei[cf]$/i, '.jpg') : fileName;
  return `Photo ${at + 1}.${jpeg ? 'jpg' : (mimeType?.split('/')[1] ?? 'jpg')}`;
}
