import { create } from 'zustand';
import type { NebulaPin } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { onSignOut } from '@/core/session';
import { refreshCards, refreshMentionCount, refreshPins } from '@/core/stores/constellationLists';
import { onRemovedFrom } from '@/core/stores/leaving';

type HomeDockState = {
  /** How my constellations are shown over the chats: a card above the tabs, or a whole sheet. */
  open: 'peek' | 'full' | null;
  /** The pinned nebula that is open here. */
  nebula: NebulaPin | null;
};

const closed: HomeDockState = { open: null, nebula: null };

export const useHomeDock = create<HomeDockState>()(() => closed);

export const closeHomeDock = (): void => useHomeDock.setState(closed);

onSignOut(closeHomeDock);
onRemovedFrom((cid) => {
  if (useHomeDock.getState().nebula?.constellationId === cid) useHomeDock.setState({ nebula: null });
});

export function openHomeDock(): void {
  haptic.light();
  refreshCards();
  refreshPins();
  refreshMentionCount();
  useHomeDock.setState({ open: 'peek' });
}
