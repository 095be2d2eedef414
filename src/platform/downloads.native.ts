import { Directory, File, Paths } from 'expo-file-system';
import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { shareAsync } from 'expo-sharing';
import type { Download, Downloaded } from './downloadTypes';

/** A photo saved here is in the phone's gallery, which the user is told. */
export const hasGallery = true;

const running = new Map<string, Promise<Downloaded>>();

/** Fetched once: later it is there until the system empties the cache folder. */
export function download(file: Download): Promise<Downloaded> {
  const key = `${file.id}/${file.name}`;
  const fetching = running.get(key) ?? fetchFile(file).finally(() => running.delete(key));
  running.set(key, fetching);
  return fetching;
}

async function fetchFile({ id, name, url, headers }: Download): Promise<Downloaded> {
  const folder = new Directory(Paths.cache, 'downloads', id);
  const file = new File(folder, name);
  if (file.exists && file.size > 0) return { uri: file.uri, name };
  // Under a folder of its own until it is complete: cut off, half of it would pass for the whole.
  const unfinished = new Directory(folder, 'unfinished');
  unfinished.create({ intermediates: true, idempotent: true });
  const part = await File.downloadFileAsync(url, new File(unfinished, name), { headers, idempotent: true });
  await part.move(file, { overwrite: true });
  return { uri: file.uri, name };
}

/** Nothing of them stays for whoever signs in next. */
export function forgetDownloads(): void {
  const all = new Directory(Paths.cache, 'downloads');
  if (all.exists) all.delete();
}

/** Whether a file is still where a picker or a recorder left it. */
export const isThere = async (uri: string): Promise<boolean> => Paths.info(uri).exists;

/** Settles when the share sheet is closed. */
export const share = ({ uri }: Downloaded, title: string) => shareAsync(uri, { dialogTitle: title });

/** The app adds photos and reads none. */
export const mayAddPhotos = async () => (await requestPermissionsAsync(true, ['photo'])).granted;

export async function addToGallery({ uri }: Downloaded): Promise<void> {
  await Asset.create(uri);
}
