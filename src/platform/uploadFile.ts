import { File, UploadType } from 'expo-file-system';
import type { FileUpload } from './fileUpload';

/** Sends the file's bytes as the whole body. Rejects when no reply comes or `signal` stops it. */
export async function uploadFile(upload: FileUpload): Promise<{ status: number; body: string }> {
  const { onProgress } = upload;
  return new File(upload.uri).upload(upload.url, {
    httpMethod: upload.method,
    uploadType: UploadType.BINARY_CONTENT,
    headers: upload.headers,
    mimeType: upload.type,
    signal: upload.signal,
    onProgress: onProgress && (({ bytesSent, totalBytes }) => onProgress(bytesSent, totalBytes)),
  });
}
