/*
 * Keeps what is held of constellations in step with the server. Live events go through `hear`,
 * which either puts in what an event carries, as with invitations and voice, or has the lists and
 * details concerned asked for again. Renamed people, a new connection and the end of a restriction
 * lead to the same refreshing. The state itself lies in `useCx`, and `startConstellations` sets up
 * the listeners once.
 */
import type { CxInvite, VoiceEntry } from '../constellationRecords';
import { UNREACHABLE } from '../http';
import { type ConstellationEvent, onLive } from '../live/bus';
import { once } from '../once';
import { askAgain } from '../serverData';
import { useSession } from '../session';
import { DISCOVER } from './arriving';
import {
  constellationAt,
  loadDetailSoon,
  noteChange,
  reloadDetail,
  reloadDetails,
} from './constellationDetails';
import {
  recount,
  refreshCardsSoon,
  refreshMentionCount,
  refreshNews,
  refreshPins,
} from './constellationLists';
import { cxAvailable, cxSay, isNebulaChat, useCx } from './constellations';
import { leftConstellation } from './leaving';
import { rememberPeople } from './people';
import { refreshEventsSoon } from './plannedEvents';
import { setNebulaCheck } from './receive';
import { useStore } from './store';

const MAX_POPUPS = 4;

/**
 * Keyed by the `reason` of a `constellation:removed` event, which `hear` looks up here and hands
 * to `leftConstellation`. A new reason needs an entry, or undefined is handed on instead of a text
 * or null.
 */
const REMOVED = {
  /** I know that I did. */
  left: null,
  kicked: (name: string) => `You were removed from ${name}.`,
  banned: (name: string) => `You were banned from ${name}.`,
  taken_down: (name: string) => `${name} was taken down by the Quivel team.`,
  deleted: (name: string) => `${name} was deleted.`,
};

function hear(event: ConstellationEvent): void {
  switch (event.type) {
    case 'constellations:changed':
      recount();
      // Somebody may have let me in, or not.
      askAgain(DISCOVER);
      break;
    case 'constellation:invited':
      showInvite(event.invite);
      refreshCardsSoon();
      break;
    case 'constellation:updated':
      reloadDetail(event.constellationId);
      recount();
      break;
    case 'constellation:activity':
      refreshCardsSoon();
      loadDetailSoon(event.constellationId);
      if (event.mentions.includes(useSession.getState().user?.id ?? '')) refreshMentionCount();
      if (useCx.getState().pins.some((pin) => pin.constellationId === event.constellationId)) refreshPins();
      refreshNews(true);
      break;
    case 'inbox:changed':
      // Who named me there doesn't count any more once I have read it.
      recount();
      reloadDetails();
      break;
    case 'constellation:event':
      refreshEventsSoon(event.constellationId);
      break;
    case 'constellation:voice':
      setVoice(event.constellationId, event.voice);
      refreshCardsSoon();
      break;
    case 'constellation:removed':
      leftConstellation(event.constellationId, REMOVED[event.reason]);
      break;
    case 'thread:deleted':
      recount(event.constellationId);
      break;
  }
}

/**
 * One popup for each constellation: a newer invitation takes the place of the earlier one and
 * moves to the end. When a fifth constellation invites, `slice(-4)` drops the one at the front,
 * which has waited longest.
 */
function showInvite(invite: CxInvite): void {
  useCx.setState(({ invitePopups }) => ({
    invitePopups: [
      ...invitePopups.filter(({ constellationId }) => constellationId !== invite.constellationId),
      invite,
    ].slice(-MAX_POPUPS),
  }));
  rememberPeople([invite.by]);
}

/**
 * An entry holds all who are in one nebula, so it replaces the earlier entry instead of being
 * merged with it. With entries for A and B held, one for A without `userIds` leaves just B.
 */
function setVoice(constellationId: string, entry: VoiceEntry): void {
  noteChange(constellationId);
  const place = constellationAt(constellationId);
  const others = place.getState()?.voice.filter(({ nebulaId }) => nebulaId !== entry.nebulaId) ?? [];
  place.setState({ voice: entry.userIds.length > 0 ? [...others, entry] : others });
}

/** Somebody is called otherwise now, or looks so. What they wrote says their name, too, when they have left since. */
function rename(userId: string | undefined): void {
  // Details are loaded again just where the person is among the members. With an undefined id
  // nobody matches, so at most the recount happens.
  const { cards, details } = useCx.getState();
  if (cards.length > 0) recount();
  for (const { id, members } of Object.values(details)) {
    if (!members.some(({ user }) => user.id === userId)) continue;
    loadDetailSoon(id);
    refreshEventsSoon(id);
  }
}

/**
 * Events sent while there was no connection were not heard, so lists, counts and details are all
 * asked for anew.
 */
function catchUp(): void {
  if (!cxAvailable()) return;
  refreshCardsSoon();
  refreshPins();
  refreshMentionCount();
  refreshNews();
  reloadDetails();
}

/** Keeps all that is known of constellations up to date from now on. */
export const startConstellations = once(() => {
  setNebulaCheck(isNebulaChat);
  onLive((kind, payload) => {
    if (kind === 'cx') hear(payload);
    if (kind === 'profile:changed') rename(payload);
    if (kind === 'message:updated' && payload.isOther) {
      const place = useCx.getState().chats[payload.message.conversationId];
      if (place) recount(place.constellationId);
    }
    if (kind !== 'connected') return;
    catchUp();
    // Being connected disproves this one message. Any other toast stays, as it may still be true.
    if (useCx.getState().toast === UNREACHABLE) cxSay(null);
  });
  // As long as we weren't friends, nobody told what they are called.
  useStore.subscribe(({ friends }, before) => {
    // Before the first sync the list held is only the initial one: compared with that, each friend
    // would seem new and set off a rename.
    if (friends === before.friends || !before.synced.friends) return;
    const known = new Set(before.friends.friends.map(({ id }) => id));
    for (const { id } of friends.friends) if (!known.has(id)) rename(id);
  });
  // The family has allowed it meanwhile.
  useSession.subscribe(({ user }, before) => {
    if (before.user?.restricted && user && !user.restricted) catchUp();
  });
});
