import { create } from 'zustand';
import { community } from '../api';
import type { InboxCounts } from '../constellationRecords';
import { onLive } from '../live/bus';
import { once } from '../once';
import { keptFresh } from '../oneAtATime';
import { askAgain } from '../serverData';
import { onSignOut } from '../session';
import { soon } from '../soon';
import { onRecount } from './constellationLists';
import { cxAvailable } from './constellations';

/** What waits in the inbox of my constellations. */
export const useCommunity = create<{ inbox: InboxCounts | null }>()(() => ({ inbox: null }));

/** What the inbox lists is asked for under this name. */
export const INBOX = 'inbox';

const BURST_MS = 1200;

const fetchCounts = keptFresh(async (current) => {
  const result = await community.inbox('all');
  if (!result.ok || !current()) return false;
  useCommunity.setState({ inbox: result.data.counts });
  // Fresh counts mean that something is new.
  askAgain([INBOX]);
  return true;
});

const countsSoon = soon(() => {
  if (cxAvailable()) fetchCounts();
});

export const refreshInbox = (later = false): void => countsSoon(later ? BURST_MS : 0);

/** Keeps the inbox's counts up to date from now on. */
export const startCommunity = once(() => {
  refreshInbox();
  onSignOut(() => useCommunity.setState({ inbox: null }));
  onRecount(() => refreshInbox(true));
  onLive((kind, payload) => {
    if (kind === 'connected') return refreshInbox(true);
    if (kind !== 'cx') return;
    switch (payload.type) {
      case 'constellation:event':
      case 'inbox:changed':
      case 'constellation:activity':
        refreshInbox(true);
        break;
    }
  });
});
