import { create } from 'zustand';
import { onSignOut } from '@/core/session';
import { prefs } from '@/core/storage';

type Choices = {
  /** Until the choices are read, the banners that they could hide aren't drawn. */
  read: boolean;
  /** The last announcement that was closed. */
  dismissedId: string | null;
  /** Until when nobody is asked to confirm their e-mail address, in ms. */
  emailLater: number;
};

const initial: Choices = { read: false, dismissedId: null, emailLater: 0 };

export const useBannerChoices = create<Choices>()(() => initial);

onSignOut(() => useBannerChoices.setState(initial));

const DISMISSED = 'announcementDismissed';
const LATER = 'confirmEmailLater';
const LATER_MS = 3 * 24 * 60 * 60_000;

export async function readBannerChoices(): Promise<void> {
  if (useBannerChoices.getState().read) return;
  const [dismissedId, emailLater] = await Promise.all([
    prefs.get<string | null>(DISMISSED, null),
    prefs.get(LATER, 0),
  ]);
  useBannerChoices.setState({ read: true, dismissedId, emailLater });
}

export function dismissAnnouncement(id: string): void {
  useBannerChoices.setState({ dismissedId: id });
  prefs.set(DISMISSED, id);
}

export function confirmEmailLater(): void {
  const emailLater = Date.now() + LATER_MS;
  useBannerChoices.setState({ emailLater });
  prefs.set(LATER, emailLater);
}
