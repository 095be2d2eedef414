import type { FileUpload } from './fileUpload';

/** Only the older of a browser's two ways to send reports progress. */
export async function uploadFile(upload: FileUpload): Promise<{ status: number; body: string }> {
  const file = await (await fetch(upload.uri, { signal: upload.signal })).blob();
  return new Promise((resolve, reject) => {
    const sending = new XMLHttpRequest();
    const stop = () => sending.abort();
    upload.signal?.addEventListener('abort', stop);
    sending.upload.onprogress = (event) => upload.onProgress?.(event.loaded, event.total);
    sending.onload = () => resolve({ status: sending.status, body: sending.responseText });
    sending.onerror = () => reject(new Error('No reply'));
    sending.onabort = () => reject(new Error('Stopped'));
    sending.onloadend = () => upload.signal?.removeEventListener('abort', stop);
    sending.open(upload.method, upload.url);
    for (const [name, value] of Object.entries(upload.headers)) sending.setRequestHeader(name, value);
    sending.send(file);
  });
}
