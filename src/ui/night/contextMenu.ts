import type { ReactNode } from 'react';
import type { View } from 'react-native';
import type { Place } from '@/platform/place';
import { placeOf } from '@/platform/placeOf';
import { pendingQuestion } from '../pending';

/** Where the pressed view stands in the window. */
export type MenuAnchor = Place;

export type MenuItem = {
  /** What is answered when it is chosen. */
  key: string;
  label: string;
  detail?: string;
  icon?: ReactNode;
  danger?: boolean;
  /** Opens something further. */
  chevron?: boolean;
  disabled?: boolean;
  /** The heading of a section that begins here. */
  section?: string;
};

export type QuickReactions = {
  emojis: readonly string[];
  /** Those I have given already. */
  picked: readonly string[];
  /** Offers the whole picker too. */
  more?: boolean;
};

export type ContextMenuRequest = {
  id: number;
  anchor: MenuAnchor;
  preview: ReactNode;
  items: MenuItem[];
  reactions?: QuickReactions;
};

const [useContextMenu, ask] = pendingQuestion<ContextMenuRequest, string | null>(null);

export { useContextMenu };

let lastId = 0;

/**
 * Shows the pressed view again, with a menu of what can be done. Answers with the key of an item, "react:" and an
 * emoji, "react:more", or null when it is dismissed.
 */
export const openContextMenu = (
  anchor: MenuAnchor,
  preview: ReactNode,
  items: MenuItem[],
  reactions?: QuickReactions,
) => ask({ id: ++lastId, anchor, preview, items, reactions });

/** Null for a view that isn't there, or has no size. */
export async function measure(view: View | null | undefined): Promise<MenuAnchor | null> {
  const place = view && (await placeOf(view));
  return place && (place.w > 0 || place.h > 0) ? place : null;
}

export const MENU_ITEM_HEIGHT = 50;
export const MENU_REACTIONS_HEIGHT = 62;
/** Between the menu and what was pressed. */
export const MENU_GAP = 14;

type Window = { width: number; height: number; top: number; bottom: number };

/**
 * The menu stands below the preview, which moves up to make room. Without enough of that, it covers only the end of it.
 * What was pressed and has no preview stays where it is, so the menu goes above it.
 */
export function placeMenu(
  { anchor, preview: shown, items, reactions }: Omit<ContextMenuRequest, 'id'>,
  window: Window,
) {
  const tall =
    MENU_ITEM_HEIGHT * items.length +
    30 * items.filter((item) => item.section !== undefined).length +
    (reactions ? MENU_REACTIONS_HEIGHT : 0);
  const highest = window.top + 8;
  const lowest = window.height - window.bottom;
  const width = Math.min(window.width - 36, 420);
  const left = Math.max(18, Math.min(anchor.x, window.width - 18 - width));

  const preview = Math.max(highest, Math.min(anchor.y, lowest - 16 - tall - MENU_GAP - anchor.h));
  const above = anchor.y - MENU_GAP - tall;
  const goesAbove = !shown && preview < anchor.y && above >= highest;
  const top = goesAbove
    ? above
    : Math.min(preview + anchor.h + MENU_GAP, Math.max(highest, lowest - 12 - tall));
  /** What is taller scrolls. */
  return { left, width, top, preview, maxHeight: lowest - 12 - top };
}
