import type { ReactNode } from 'react';
import { useCx } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import {
  type MenuAnchor,
  type MenuItem,
  openContextMenu,
  type QuickReactions,
  useContextMenu,
} from '@/ui/night/contextMenu';

/** What a menu offers, with what it then does. */
export type MenuChoice = MenuItem & { run: () => unknown };

/**
 * Offers what can be done with something, and does what is chosen. The menu closes by itself once that is gone. Answers
 * as `openContextMenu`, for the reactions.
 */
export async function runMenuWhile(
  isThere: () => boolean,
  anchor: MenuAnchor,
  preview: ReactNode,
  choices: MenuChoice[],
  reactions?: QuickReactions,
): Promise<string | null> {
  const look = () => {
    if (!isThere()) useContextMenu.getState().pending?.answer(null);
  };
  const stops = [useCx.subscribe(look), useStore.subscribe(look)];
  const chosen = await openContextMenu(anchor, preview, choices, reactions);
  for (const stop of stops) stop();
  await choices.find(({ key }) => key === chosen)?.run();
  return chosen;
}
