import { create } from 'zustand';
import { inForeground, onForegroundChange } from '@/platform/foreground';
import { EMPTY_SOCIAL } from '@/rules';
import { api } from '../api';
import { keepSame } from '../keepSame';
import { onLive } from '../live/bus';
import { once } from '../once';
import { keptFresh } from '../oneAtATime';
import type { SocialSnapshot } from '../records';
import { onSignOut } from '../session';
import { askAfterChanges, withUnsaved } from '../unsaved';

/** Glows, who is free to hang out, birthdays and broadcasts: the server works it all out. */
export const useSocial = create<SocialSnapshot>()(() => EMPTY_SOCIAL);

onSignOut(() => useSocial.setState(EMPTY_SOCIAL, true));

const fetchSocial = keptFresh(async (current) => {
  const result = await askAfterChanges(api.social);
  if (!result.ok || !current()) return false;
  const shown = withUnsaved(useSocial, result.data);
  useSocial.setState((held) => keepSame(held, shown), true);
  return true;
});

/** Answers whether it worked. */
export const refreshSocial = (): Promise<boolean> => fetchSocial();

/** Glows dim and hang-outs end without an event. */
const REFRESH_EVERY_MS = 240_000;

export const startSocial = once(() => {
  onLive((kind) => {
    if (kind === 'social:changed' || kind === 'account:changed' || kind === 'connected') refreshSocial();
  });
  onForegroundChange((front) => {
    if (front) refreshSocial();
  });
  setInterval(() => {
    if (inForeground()) refreshSocial();
  }, REFRESH_EVERY_MS);
});
