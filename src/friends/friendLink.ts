import { api } from '@/core/api';
import { openShareSheet } from '@/core/device/share';
import { onLive } from '@/core/live/bus';
import { makeOnce } from '@/core/lostAnswers';
import { askAgain, heldOrAsked, putAnswer, useServer } from '@/core/serverData';
import { onSignOut } from '@/core/session';
import { copyText } from '@/platform/copyText';
import { friendLinkShareMessage, friendLinkUrl } from '@/rules/friendLinks';
import { inform } from '@/ui/overlays';

const KEY = ['friend-link'];

/** My own link, and how many came by it: whoever joins through it is my friend at once. */
export const useMyFriendLink = () => useServer(KEY, api.myFriendLink);

onLive((kind) => {
  // Another device of mine may have taken a new one, and the old one leads nowhere.
  if (kind === 'friend:joined' || kind === 'friend:linked' || kind === 'account:changed') askAgain(KEY);
});

/** Fetches the link, unless it is held, so that it can be shared at once. */
export const loadFriendLink = () => heldOrAsked(KEY, api.myFriendLink);

/** Takes a new link in place of the old one. Answers null, or why that stays. */
export async function resetFriendLink(old: string): Promise<string | null> {
  const result = await makeOnce(['friend link', old], api.resetFriendLink, async () => {
    const now = await api.myFriendLink();
    return now.ok ? { ok: true, data: now.data.code === old ? undefined : now.data } : now;
  });
  if (!result.ok) return result.message;
  await putAnswer(KEY, result.data);
  return null;
}

let sharing: Promise<string | null> | null = null;

onSignOut(() => {
  sharing = null;
});

/** Answers null once the share sheet was open, or what to tell the user. A second tap opens no second sheet. */
export function shareFriendLink(): Promise<string | null> {
  sharing ??= share().finally(() => {
    sharing = null;
  });
  return sharing;
}

async function share(): Promise<string | null> {
  const result = await loadFriendLink();
  if (!result.ok) return result.message || "Couldn't make your invite link. Try again in a moment.";
  const { code } = result.data;
  const opened = await openShareSheet({
    title: 'Join me on Quivel',
    message: friendLinkShareMessage(code),
    url: friendLinkUrl(code),
    chooserTitle: 'Share your invite link',
  });
  if (opened) return null;
  // Not every browser can share.
  if (!(await copyText(friendLinkUrl(code)))) return "Couldn't open sharing on this phone.";
  inform('Your invite link is copied', 'Paste it into a message to whoever you want to invite.');
  return null;
}
