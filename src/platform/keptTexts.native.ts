import { Directory, File, Paths } from 'expo-file-system';

/** In the app's own files, which aren't in its backups: those hold preferences only. */
const folder = () => new Directory(Paths.document, 'unsent');
const complete = (name: string) => new File(folder(), name);
const unfinished = (name: string) => new File(folder(), `${name}.new`);

/** What is kept, by name. */
export function textNames(): string[] {
  if (!folder().exists) return [];
  return [
    ...new Set(
      folder()
        .list()
        .map(({ name }) => name.replace('.new', '')),
    ),
  ];
}

export function readText(name: string): string {
  // The old text goes before the new one takes its place: if the app ended between the two, only the new one is there.
  const file = complete(name);
  return (file.exists ? file : unfinished(name)).textSync();
}

/** The app can end at any moment: the old text stays until the new one is complete. */
export function writeText(name: string, text: string): void {
  folder().create({ intermediates: true, idempotent: true });
  const file = unfinished(name);
  file.write(text);
  file.moveSync(complete(name), { overwrite: true });
}

export function removeText(name: string): void {
  for (const file of [complete(name), unfinished(name)]) if (file.exists) file.delete();
}
