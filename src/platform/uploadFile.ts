import { File, Paths, UploadType } from 'expo-file-system';
import { type FileUpload, UnreadableFile } from './fileUpload';

/** Sends the file's bytes as the whole body. Rejects when no reply comes, `signal` stops it or the file can't be read. */
export async function uploadFile(upload: FileUpload): Promise<{ status: number; body: string }> {
  const { onProgress } = upload;
  if (!Paths.info(upload.uri).exists) throw new UnreadableFile();
  return new File(upload.uri).upload(upload.url, {
    httpMethod: upload.method,
    uploadType: UploadType.BINARY_CONTENT,
    headers: upload.headers,
    mimeType: upload.type,
    signal: upload.signal,
    onProgress: onProgress && (({ bytesSent, totalBytes }) => onProgress(bytesSent, totalBytes)),
  });
}
