/*
 * Carries out what the menus of a chat offer, and builds those menus. Pinning, ordering and muting
 * go through `change`, which takes a place in the store, the wanted values and the request;
 * leaving a group waits for the server before the store is touched. A refusal ends in a dialog in
 * each case. The choice builders return entries that do nothing until their `run` is called, and
 * `offer` shows them for as long as they fit the chat's state.
 */
import { api } from '@/core/api';
import { doSurely } from '@/core/lostAnswers';
import type { Conversation, MuteDuration } from '@/core/records';
import { isMutedNow, serverNow } from '@/core/serverTime';
import { useSession } from '@/core/session';
import { pinTimesFor } from '@/core/stores/chatList';
import { chatAt, orderBy, patchConversation, removeConversation } from '@/core/stores/chats';
import { useStore } from '@/core/stores/store';
import { change } from '@/core/unsaved';
import { closeGroupSettings, openGroupSettings, openProfile } from '@/navigation';
import { chatTitle, MUTE_CHOICES, mutedLabel, muteUntil } from '@/rules';
import { isWithin } from '@/ui/front';
import { askUntil, type Choice, confirm, inform, runChoice } from '@/ui/overlays';
import { goBack } from '@/ui/Screen';
import { closeChat } from './closeChat';

export async function setPinned({ id }: Conversation, on: boolean): Promise<void> {
  // Pinning also clears `closedAt`, so that a closed chat is listed again. The time is the
  // server's, because pins sort by it and a device's clock may be wrong.
  const wanted = on ? { pinnedAt: new Date(serverNow()).toISOString(), closedAt: null } : { pinnedAt: null };
  const result = await change(chatAt(id), wanted, () => api.pinChat(id, on));
  if (!result.ok) await inform(on ? "Couldn't pin it" : "Couldn't unpin it", result.message);
}

/** Puts the pinned chats into the order of `ids`. */
export async function reorderPins(ids: string[]): Promise<void> {
  const times = pinTimesFor(ids, Object.values(useStore.getState().conversations));
  // Each wanted value is a function of the held one. `held && time` leaves null as it is, so a
  // chat that was unpinned meanwhile isn't pinned again by the new order.
  const places = Object.entries(times).map(([id, time]) => [id, (held: string | null) => held && time]);
  const result = await change(orderBy('pinnedAt'), Object.fromEntries(places), () => api.orderPins(ids));
  if (!result.ok) await inform("Couldn't move it", result.message);
}

/** Without a duration: unmutes. */
async function setMute({ id }: Conversation, duration?: MuteDuration): Promise<void> {
  const wanted = { mutedUntil: duration ? muteUntil(duration, serverNow()) : null };
  const result = await change(chatAt(id), wanted, () => api.muteChat(id, duration));
  // The end reckoned above only bridges the wait; the server's own takes its place.
  if (result.ok) patchConversation(id, { mutedUntil: result.data });
  else await inform("Couldn't change that", result.message);
}

/** A menu about a chat, until what it offers is done on another device of mine. */
export async function offer(chat: Conversation, ...menu: Parameters<typeof runChoice>): Promise<void> {
  const held = () => useStore.getState().conversations[chat.id];
  const before = held();
  // Compares just the two fields that decide between pin and unpin, mute and unmute. A new message
  // changes the chat too, but must not close the menu under the user's finger.
  const isSame = () => held()?.pinnedAt === before?.pinnedAt && held()?.mutedUntil === before?.mutedUntil;
  const onChanged = (close: () => void) => useStore.subscribe(() => isSame() || close());
  await askUntil(onChanged, () => runChoice(...menu));
}

/**
 * A mute that has run out counts as none, even though its time is still stored.
 */
const mutedUntilOf = (chat: Conversation) => (isMutedNow(chat) ? chat.mutedUntil : null);

export async function chooseMute(chat: Conversation): Promise<void> {
  // Read once, so that the title and the “Unmute” entry agree even if the mute runs out in
  // between.
  const mutedUntil = mutedUntilOf(chat);
  const choices = MUTE_CHOICES.map(({ duration, label }) => ({
    key: duration,
    label,
    icon: 'bellOff' as const,
    run: () => setMute(chat, duration),
  }));
  await offer(
    chat,
    [...choices, mutedUntil && { key: 'unmute', label: 'Unmute', icon: 'bell', run: () => setMute(chat) }],
    mutedUntil ? mutedLabel(mutedUntil, serverNow()) : `Mute ${chatTitle(chat)}`,
  );
}

/** True once I have left. Where to go then is the caller's to say. */
export async function leaveGroup(chat: Conversation): Promise<boolean> {
  const agreed = await confirm({
    title: `Leave ${chatTitle(chat)}?`,
    message: "You won't get its messages any more. Someone in it can add you back.",
    confirmLabel: 'Leave group',
    danger: true,
  });
  // Read after the question, which may stay open for a while. Without a user id there is nobody to
  // remove, so nothing is sent.
  const meId = useSession.getState().user?.id;
  if (!agreed || !meId) return false;
  const result = await doSurely(() => api.removeMember(chat.id, meId));
  // The chat goes only once the server has agreed, so a refusal leaves it in the list as it was.
  if (result.ok) removeConversation(chat.id);
  else await inform("Couldn't leave the group", result.message);
  return result.ok;
}

/** Leaves a group from a menu, and its chat if that is still open. */
async function leaveAndClose(chat: Conversation): Promise<void> {
  if (!(await leaveGroup(chat))) return;
  // Asked after leaving, as the user may have moved on during the wait. Going back from elsewhere
  // would close a screen that isn't this chat's.
  if (isWithin(`/chat/${chat.id}`)) goBack();
  else closeGroupSettings(chat.id);
}

// What several menus offer

export const muteChoice = (chat: Conversation): Choice => {
  const mutedUntil = mutedUntilOf(chat);
  // Muting needs a duration and so opens a second menu. Unmuting needs none and is done at once,
  // with the end of the mute shown as its detail.
  if (!mutedUntil) return { key: 'mute', label: 'Mute…', icon: 'bellOff', run: () => chooseMute(chat) };
  const detail = mutedLabel(mutedUntil, serverNow());
  return { key: 'unmute', label: 'Unmute', icon: 'bell', detail, run: () => setMute(chat) };
};

export const settingsChoice = ({ id }: Conversation): Choice => ({
  key: 'settings',
  label: 'Group settings',
  icon: 'gear',
  run: () => openGroupSettings(id),
});

export const leaveChoice = (chat: Conversation): Choice => ({
  key: 'leave',
  label: 'Leave group',
  icon: 'door',
  danger: true,
  run: () => leaveAndClose(chat),
});

type ChatMenuOptions = {
  /** Opened from the chat's own screen. */
  inChat?: boolean;
  /** Lets the user choose who of a group is rung. */
  onRingSome?: () => void;
  /** Where the header has no room for its button. */
  onSearch?: () => void;
};

export async function chatMenu(chat: Conversation, { inChat, onRingSome, onSearch }: ChatMenuOptions = {}) {
  const { partner } = chat;
  const isGroup = chat.kind === 'group';
  // An entry whose condition fails stays in the array as a falsy value. An unpinned, unmuted group
  // opened from the list, without handlers, offers in this order: pin, mute, settings, close,
  // leave. Pinned chats can't be closed from here, nor can one from its own screen.
  await offer(
    chat,
    [
      onSearch && { key: 'search', label: 'Search this chat', icon: 'search', run: onSearch },
      chat.pinnedAt
        ? { key: 'unpin', label: 'Unpin', icon: 'unpin', run: () => setPinned(chat, false) }
        : { key: 'pin', label: 'Pin to the top', icon: 'pin', run: () => setPinned(chat, true) },
      muteChoice(chat),
      onRingSome && {
        key: 'ringSome',
        label: 'Choose who to ring',
        icon: 'phone',
        detail: 'Start a call that rings only some of the group',
        run: onRingSome,
      },
      !isGroup &&
        partner && {
          key: 'profile',
          label: 'View profile',
          icon: 'user',
          run: () => openProfile(partner.id),
        },
      isGroup && settingsChoice(chat),
      !inChat &&
        !chat.pinnedAt && {
          key: 'close',
          label: 'Close chat',
          icon: 'close',
          detail: 'Hidden until a new message. Nothing is deleted.',
          run: () => closeChat(chat),
        },
      isGroup && leaveChoice(chat),
    ],
    chatTitle(chat),
  );
}
