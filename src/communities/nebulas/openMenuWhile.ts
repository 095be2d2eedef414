import { useCx } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { openContextMenu, useContextMenu } from '@/ui/night/contextMenu';

/** A menu that closes by itself once what it's about is gone. */
export async function openMenuWhile(stands: () => boolean, ...menu: Parameters<typeof openContextMenu>) {
  const look = () => {
    if (!stands()) useContextMenu.getState().pending?.answer(null);
  };
  const stops = [useCx.subscribe(look), useStore.subscribe(look)];
  const chosen = await openContextMenu(...menu);
  for (const stop of stops) stop();
  return chosen;
}
