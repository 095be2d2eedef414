import { Directory, File, Paths } from 'expo-file-system';

/**
 * What the camera took since then, after the phone ended the app behind it. The picker can hand that only to an app that
 * still runs, but the file is where it told the camera to put it.
 */
export function takenSince(time: number): { uri: string; name: string; size: number } | undefined {
  const folder = new Directory(Paths.cache, 'ImagePicker');
  if (!folder.exists) return undefined;
  const [newest] = folder
    .list()
    .flatMap((file) => (file instanceof File && file.size > 0 ? { file, at: file.lastModified ?? 0 } : []))
    .filter(({ at }) => at >= time)
    .sort((a, b) => b.at - a.at);
  return newest?.file;
}
