/*
 * Builds and runs the menu of a held message. The message's chat leads to its constellation and
 * nebula, and these decide which actions there are; `offeredActions` narrows them for this
 * message, and `moderation` adds what rank and permissions allow. `runMenuWhile` shows the result,
 * runs the chosen item and hands back the key, which matters here only for reactions, since those
 * have no `run` of their own. Stores are read at the moment of need and not through hooks, so it
 * can be called from any handler.
 */
import type { View } from 'react-native';
import {
  commonActions,
  deleteMessage,
  type MessageActions,
  offeredActions,
  pinActions,
  writingActions,
} from '@/conversation/messageActions/actions';
import { markUnread } from '@/conversation/messageActions/markUnread';
import { react } from '@/conversation/messageActions/react';
import { pinnedIn } from '@/conversation/pins/usePins';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { tap } from '@/core/device/sounds';
import { firstNameIn } from '@/core/memberNames';
import type { Message } from '@/core/records';
import { can, cantPost, memberOf, outranks } from '@/core/roles';
import { useSession } from '@/core/session';
import { currentCopy, hasReacted } from '@/core/stores/changeMessage';
import { cxSay, useCx } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { constellationHome } from '@/navigation';
import { copyText } from '@/platform/copyText';
import { backOr } from '@/ui/backOr';
import { QUICK_REACTIONS } from '@/ui/emoji/quickReactions';
import { Icon } from '@/ui/Icon';
import { isWideNow } from '@/ui/layout';
import { MENU_GAP, type MenuAnchor, measure } from '@/ui/night/contextMenu';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { pickTimeout } from '../members/moderation';
import { MessagePreview } from './MessagePreview';
import { type MenuChoice, runMenuWhile } from './runMenuWhile';
import { trailActions } from './trails';

type Place = { c: ConstellationDetail; n: Nebula };

/** Where the menu opens when nobody can tell where its message is. */
const SOMEWHERE: MenuAnchor = { x: 14, y: 240, w: 360, h: 80 };
/** What is taller is cut, and the menu touches it: between them, one would see the rest of the message beneath. */
const PREVIEW_MAX = 220;
/** What is lifted grows a little, and stays within the window. */
const EDGE = 8;

/** Offers what can be done with a message of a nebula, and does it. The menu rises from its view. */
export async function openMessageMenu(shown: Message, view?: View | null): Promise<void> {
  // A row may show other words, as that of an event does.
  const message = currentCopy(shown);
  const place = placeOf(message);
  // Without its constellation and nebula in the store there is nothing to judge permissions by, so
  // no menu opens.
  if (!place) return;
  const { c, n } = place;
  const meId = useSession.getState().user?.id ?? '';
  // `cantPost` gives a reason or null, and null means that writing is allowed. The answer also
  // decides on the row of reactions below.
  const canMessage = cantPost(c, n) === null;
  const actions = actionsIn(place);
  const offered = offeredActions(message, actions, {
    mine: message.senderId === meId,
    canMessage,
    pinned: pinnedIn(message),
  });
  tap.firm();

  // A row at x 0 that is 390 wide and 80 high gives an anchor at x 8, 374 wide and 104 high.
  const { x, y, w, h } = (await measure(view)) ?? SOMEWHERE;
  // Runs again whenever one of the stores changes. Deletion is compared with how it was on
  // opening, so the menu of a message that was already deleted doesn't close at once.
  const isThere = () => placeOf(message) !== undefined && currentCopy(message).deleted === message.deleted;
  const choice = await runMenuWhile(
    isThere,
    { x: x + EDGE, y, w: w - 2 * EDGE, h: Math.min(h + 24, PREVIEW_MAX - MENU_GAP) },
    <MessagePreview c={c} message={shown} />,
    [
      ...offered.map(
        ({ key, label, icon }): MenuChoice => ({
          key,
          label: key === 'report' ? 'Report' : label,
          icon: <Icon name={icon} size={18} color={key === 'delete' ? N.redText : N.ink} />,
          danger: key === 'delete',
          // The key of the offered item is also the name of its action. `message` is the current
          // copy, while the preview shows the row as it was held.
          run: () => actions[key]?.(message),
        }),
      ),
      ...moderation(place, message).map((item, at) => ({
        ...item,
        section: at === 0 ? 'Moderator' : undefined,
      })),
    ],
    canMessage
      ? {
          emojis: QUICK_REACTIONS,
          picked: QUICK_REACTIONS.filter((emoji) => hasReacted(message, emoji, meId)),
          more: true,
        }
      : undefined,
  );
  // This has to come before the test of the prefix, which "react:more" passes too: otherwise
  // "more" would be sent as an emoji.
  if (choice === 'react:more') actions.more?.(message);
  else if (choice?.startsWith('react:')) react(message, choice.slice('react:'.length));
}

/**
 * Goes from the chat to its ids, then to the constellation, then to the nebula, and gives
 * undefined if a step finds nothing. It reads the store on each call, which is how an open menu
 * learns that its nebula is gone.
 */
function placeOf({ conversationId }: Message): Place | undefined {
  const { chats, details } = useCx.getState();
  const { constellationId, nebulaId } = chats[conversationId] ?? {};
  const c = details[constellationId ?? ''];
  const n = c?.nebulas.find(({ id }) => id === nebulaId);
  return c && n && { c, n };
}

/**
 * Later entries win, so what stands below the spreads replaces the common versions. The order
 * matters. `forward` becomes undefined only where the constellation says false; a missing setting
 * leaves it allowed.
 */
const actionsIn = ({ c, n }: Place): MessageActions => ({
  ...commonActions,
  ...writingActions,
  ...pinActions,
  ...trailActions(c, n),
  copy: async ({ body }) => cxSay((await copyText(body)) ? 'Copied.' : "Couldn't copy that."),
  forward: c.forwarding === false ? undefined : commonActions.forward,
  delete: (message) => deleteMessage(message, `It's removed for everyone in #${n.name}.`),
  async unread(message) {
    // Unless it was marked, nothing is said and the chat stays open.
    if (!(await markUnread(message))) return;
    cxSay('Marked unread.');
    // Whoever has left meanwhile is elsewhere by now, and a wide window has nowhere to go back to.
    const isHere = useStore.getState().viewing === message.conversationId;
    // On a narrow window the chat is left once its message is unread.
    if (isHere && !isWideNow()) backOr(constellationHome(c.id));
  },
});

/** What moderators may do about somebody else's message. Whoever has left is nobody's equal any more. */
function moderation({ c, n }: Place, message: Message): MenuChoice[] {
  const { senderId } = message;
  const meId = useSession.getState().user?.id ?? '';
  if (senderId === meId) return [];
  const member = memberOf(c, senderId);
  // Somebody who left is no longer a member but may still be known to the store. If neither has
  // them, there is no name, and a deletion goes through without the closing words.
  const person = useStore.getState().people[senderId] ?? member?.user;
  const name = person && firstNameIn(c, person);
  // Somebody of equal rank isn't below me, so one moderator gets no items for another's message.
  const isBelowMe = outranks(c, meId, senderId);
  const remove = async () => {
    const consequence = `It's removed for everyone in #${n.name}. This is saved to the moderation log.`;
    if ((await deleteMessage(message, consequence)) && name) cxSay(`Deleted ${name}'s message.`);
  };
  // A time-out needs a member of lower rank. Deleting needs a lower rank or no membership, so the
  // messages of those who left can still be removed. Each has its own permission as well.
  return [
    ...(person && member && isBelowMe && can(c, 'timeoutKick')
      ? [
          {
            key: 'timeout',
            label: `Time out ${name}`,
            icon: <Glyph name="timer" color={N.amber} />,
            run: () => pickTimeout(c, person),
          },
        ]
      : []),
    ...((isBelowMe || !member) && can(c, 'deleteMessages')
      ? [
          {
            key: 'moddelete',
            label: 'Delete message',
            icon: <Icon name="trash" size={18} color={N.redText} />,
            danger: true,
            run: remove,
          },
        ]
      : []),
  ];
}
