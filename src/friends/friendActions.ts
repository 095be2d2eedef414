/*
 * Offers what can be done with a friend, from a menu or by direct calls. Removing and blocking
 * share one path: ask, send, report a failure, then fetch friends and conversations again, so the
 * lists change by what the server says. The menu closes by itself when the friend disappears from
 * the store while it is open.
 */
import { startCallWith } from '@/calls/engine/enter';
import { endCallWith } from '@/calls/engine/leave';
import { api } from '@/core/api';
import { firstNameOf, namesApart } from '@/core/format';
import type { ApiResult } from '@/core/http';
import { doSurely } from '@/core/lostAnswers';
import type { Person } from '@/core/records';
import { useSession } from '@/core/session';
import { refreshConversations, refreshFriends } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { openDmWith, openProfile } from '@/navigation';
import { askUntil, type ConfirmOptions, confirm, inform, runChoice } from '@/ui/overlays';
import { openReport } from '@/ui/sheets';
import { setLiveAlertsMuted, useFriendsLive } from './friendsLive';
import { askAbout } from './requests';

/**
 * The id addresses the calls, the names are for the texts; a whole Person fits as well.
 */
type Who = Pick<Person, 'id' | 'username' | 'displayName'>;

/** Nothing is shown before the server has said it: true once it has happened. */
async function askAndDo(
  userId: string,
  question: ConfirmOptions,
  call: () => Promise<ApiResult>,
  failure: string,
) {
  // Stays false if the question is declined or the request fails, so callers may take true as
  // done.
  let isDone = false;
  await askAbout(userId, async () => {
    if (!(await confirm({ ...question, danger: true }))) return;
    const result = await doSurely(call);
    if (!result.ok) inform(failure, result.message);
    // An answer can be lost though the change was made.
    refreshFriends();
    // Runs after a failure too, and isn't awaited: the result can be returned before the fresh
    // lists are there.
    refreshConversations();
    isDone = result.ok;
  });
  return isDone;
}

/** Several friends may have the same first name. */
const nameOf = (user: Who) => namesApart(useStore.getState().friends.friends)(user);

/** True once the two aren't friends any more. */
export const removeFriend = (user: Who): Promise<boolean> =>
  askAndDo(
    user.id,
    {
      title: `Remove ${nameOf(user)} as a friend?`,
      message:
        "You won't be able to message or call each other until one of you sends a new request. Your chat history stays.",
      confirmLabel: 'Remove friend',
    },
    () => api.removeFriend(user.id),
    "Couldn't remove them",
  );

/** True once they are blocked. */
export const block = (user: Who): Promise<boolean> =>
  askAndDo(
    user.id,
    {
      title: `Block ${nameOf(user)}?`,
      message: `${nameOf(user)} won't be able to message you, call you or send friend requests. They aren't told.`,
      confirmLabel: 'Block',
    },
    () => {
      // Runs once the question was confirmed, and before the request goes out, so the call ends
      // without waiting for the server.
      endCallWith(user.id);
      return api.blockUser(user.id);
    },
    "Couldn't block them",
  );

const isMuted = (id: string) => useFriendsLive.getState().muted.includes(id);

async function toggleLiveAlerts(id: string) {
  // Null means it worked; anything else is the text to show.
  const failure = await setLiveAlertsMuted(id, !isMuted(id));
  if (failure !== null) await inform("Couldn't change that", failure);
}

/** Everything that can be done with a friend. */
export async function friendMenu(user: Who): Promise<void> {
  const { id, username, displayName } = user;
  // Taken once as the menu opens, so its label doesn't change while it is shown.
  const muted = isMuted(id);
  // On another device of mine, or by them.
  const onRemoved = (close: () => void) =>
    useStore.subscribe(({ friends }) => friends.friends.every((friend) => friend.id !== id) && close());
  // The subscription hands back its unsubscribe function. It looks at each change of the store and
  // closes when no friend has this id, which is also the case for an empty list. The live alerts
  // row appears for somebody who is live or muted: without the second, a muted friend could be
  // unmuted only while live. Removing is left out for a restricted account, while blocking and
  // reporting stay.
  await askUntil(onRemoved, () =>
    runChoice(
      [
        { key: 'message', label: 'Message', icon: 'chatsLine', run: () => openDmWith(id) },
        { key: 'voice', label: 'Voice call', icon: 'phone', run: () => startCallWith(id, false) },
        { key: 'video', label: 'Video call', icon: 'video', run: () => startCallWith(id, true) },
        { key: 'profile', label: 'View profile', icon: 'user', run: () => openProfile(id) },
        (muted || useFriendsLive.getState().live[id]) && {
          key: 'live',
          label: `${muted ? 'Unmute' : 'Mute'} ${firstNameOf(user)}'s live alerts`,
          icon: 'bellOff',
          run: () => toggleLiveAlerts(id),
        },
        !useSession.getState().user?.restricted && {
          key: 'remove',
          label: 'Remove friend',
          icon: 'close',
          danger: true,
          // The outcome is dropped, as nothing here depends on it: the question and any failure
          // message come from removeFriend itself.
          run: () => void removeFriend(user),
        },
        { key: 'block', label: 'Block', icon: 'block', danger: true, run: () => void block(user) },
        {
          key: 'report',
          label: `Report @${username}`,
          icon: 'flag',
          danger: true,
          run: () => void openReport({ userId: id, name: displayName }),
        },
      ],
      displayName,
    ),
  );
}
