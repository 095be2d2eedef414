/*
 * Reads the picked file into a blob, takes the marks out of it and sends the result with
 * `XMLHttpRequest`. Any reply resolves the promise, whatever its status; a lost connection or a
 * stop rejects it.
 */
import { marksIn, piecesOf } from '@/rules/fileMarks/fileMarks';
import { type FileUpload, UnreadableFile } from './fileUpload';

/** Only the older of a browser's two ways to send reports progress. */
export async function uploadFile(upload: FileUpload): Promise<{ status: number; body: string }> {
  const file = await withoutMarks(await read(upload.uri));
  return new Promise((resolve, reject) => {
    const sending = new XMLHttpRequest();
    const stop = () => sending.abort();
    // A signal that was aborted earlier fires no event any more, so it has to be asked.
    if (upload.signal?.aborted) return reject(new Error('Stopped'));
    upload.signal?.addEventListener('abort', stop);
    sending.upload.onprogress = (event) => upload.onProgress?.(event.loaded, event.total);
    sending.onload = () => resolve({ status: sending.status, body: sending.responseText });
    sending.onerror = () => reject(new Error('No reply'));
    sending.onabort = () => reject(new Error('Stopped'));
    // Comes after success, error and abort alike, so the listener doesn't outlive the request on a
    // signal that may.
    sending.onloadend = () => upload.signal?.removeEventListener('abort', stop);
    // Headers can only be set once the request is open.
    sending.open(upload.method, upload.url);
    for (const [name, value] of Object.entries(upload.headers)) sending.setRequestHeader(name, value);
    sending.send(file);
  });
}

async function withoutMarks(file: Blob): Promise<Blob> {
  const read = async (from: number, to: number) => new Uint8Array(await file.slice(from, to).arrayBuffer());
  // `marksIn` gets the size and a way to read ranges, so the file needn't be read whole here.
  // Without patches the same blob is sent.
  const patches = await marksIn(file.size, read);
  return patches.length === 0
    ? file
    : new Blob(piecesOf(patches, file.size, (from, to) => file.slice(from, to)));
}

async function read(uri: string): Promise<Blob> {
  try {
    return await (await fetch(uri)).blob();
  } catch {
    throw new UnreadableFile();
  }
}
