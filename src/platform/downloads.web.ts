import type { Download, Downloaded } from './downloadTypes';

/** The browser shows its downloads by itself. */
export const hasGallery = false;

const KEPT_MS = 60_000;

export async function download({ name, url, headers }: Download): Promise<Downloaded> {
  const reply = await fetch(url, { headers });
  if (!reply.ok) throw new Error(`Download: ${reply.status}`);
  // Of no type that a browser opens: somebody's page would run as ours.
  const file = new Blob([await reply.arrayBuffer()], { type: 'application/octet-stream' });
  const uri = URL.createObjectURL(file);
  setTimeout(() => URL.revokeObjectURL(uri), KEPT_MS);
  return { uri, name };
}

/** They are the user's own files now. */
export function forgetDownloads(): void {}

/** Whether a file is still where a picker or a recorder left it: after a restart it isn't. */
export const isThere = (uri: string): Promise<boolean> =>
  fetch(uri).then(
    () => true,
    () => false,
  );

export async function share({ uri, name }: Downloaded, _title: string): Promise<void> {
  const link = document.createElement('a');
  link.href = uri;
  link.download = name;
  link.click();
}

export const mayAddPhotos = async () => true;
export const addToGallery = (file: Downloaded) => share(file, file.name);
