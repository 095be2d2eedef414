import { File, FileMode, Paths, UploadType } from 'expo-file-system';
import { marksIn, piecesOf } from '@/rules/fileMarks/fileMarks';
import { join } from '@/rules/fileMarks/patch';
import { hasRoomFor } from './diskSpace';
import { type FileUpload, FullStorage, UnreadableFile } from './fileUpload';
import { randomId } from './randomId';

/**
 * Sends the file's bytes as the whole body, without the marks that a camera leaves in it. Rejects when no reply comes,
 * `signal` stops it or the file can't be read.
 */
export async function uploadFile(upload: FileUpload): Promise<{ status: number; body: string }> {
  const { onProgress } = upload;
  if (!Paths.info(upload.uri).exists) throw new UnreadableFile();
  const picked = new File(upload.uri);
  const copy = new File(Paths.cache, `upload-${randomId()}`);
  try {
    const file = await withoutMarks(picked, copy).catch(() => {
      throw hasRoomFor(picked.size) ? new UnreadableFile() : new FullStorage();
    });
    return await file.upload(upload.url, {
      httpMethod: upload.method,
      uploadType: UploadType.BINARY_CONTENT,
      headers: upload.headers,
      mimeType: upload.type,
      signal: upload.signal,
      onProgress: onProgress && (({ bytesSent, totalBytes }) => onProgress(bytesSent, totalBytes)),
    });
  } finally {
    if (copy.exists) copy.delete();
  }
}

/** The file itself, or `copy` where there is something to take out. */
async function withoutMarks(file: File, copy: File): Promise<File> {
  const source = file.open(FileMode.ReadOnly);
  try {
    const size = source.size ?? 0;
    const read = (from: number, to: number) => {
      source.offset = from;
      return source.readBytes(to - from);
    };
    const patches = await marksIn(size, read);
    if (patches.length === 0) return file;
    if (patches.every(({ from, to, by }) => by.length === to - from)) {
      // So it is with films, which are too large to be held in memory.
      await file.copy(copy);
      const target = copy.open();
      for (const { from, by } of patches) {
        target.offset = from;
        target.writeBytes(by);
      }
      target.close();
    } else copy.write(join(...piecesOf(patches, size, read)));
    return copy;
  } finally {
    source.close();
  }
}
