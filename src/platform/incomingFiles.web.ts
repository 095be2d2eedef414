/*
 * Listens on the whole window and passes on only what happens within the parent of `inside`, which
 * is looked up at each event. Two more listeners, added at load and kept for good, cancel file
 * drags on the entire page.
 */
import type { WatchIncomingFiles } from './incomingFileTypes';

/** Files that are dropped or pasted into the parent of `inside`. */
export const watchIncomingFiles: WatchIncomingFiles = (inside, { onFiles, onHover }) => {
  const isHere = ({ target }: Event) =>
    (inside.current as unknown as Element | null)?.parentElement?.contains(target as Node) ?? false;
  // Each address holds its file in memory until it is revoked, which is left to the receiver, as
  // with `freeFile`.
  const take = (files: FileList) =>
    onFiles(
      [...files].map((file) => ({
        uri: URL.createObjectURL(file),
        name: file.name,
        type: file.type,
        size: file.size,
      })),
    );

  const dragged = (event: DragEvent) => {
    if (event.dataTransfer?.types.includes('Files')) onHover(isHere(event));
  };
  const left = (event: DragEvent) => {
    // Moving between elements fires this too; without a related target, the drag has left the
    // window.
    if (!event.relatedTarget) onHover(false);
  };
  const dropped = (event: DragEvent) => {
    onHover(false);
    if (event.dataTransfer?.files.length && isHere(event)) take(event.dataTransfer.files);
  };
  const pasted = (event: ClipboardEvent) => {
    const { files, types } = event.clipboardData ?? {};
    // Copied text can bring a picture of itself along: then the field pastes the text.
    if (!files?.length || types?.includes('text/plain') || !isHere(event)) return;
    event.preventDefault();
    take(files);
  };
  window.addEventListener('dragover', dragged);
  window.addEventListener('dragleave', left);
  window.addEventListener('drop', dropped);
  window.addEventListener('paste', pasted);
  return () => {
    window.removeEventListener('dragover', dragged);
    window.removeEventListener('dragleave', left);
    window.removeEventListener('drop', dropped);
    window.removeEventListener('paste', pasted);
  };
};

/** Dropped anywhere else, a file would take the page's place. */
const stay = (event: DragEvent) => {
  // A drop event comes only where `dragover` was cancelled, so `dropped` relies on this too.
  if (event.dataTransfer?.types.includes('Files')) event.preventDefault();
};
window.addEventListener('dragover', stay);
window.addEventListener('drop', stay);
