import { type Href, router } from 'expo-router';
import type { CxPlace } from '@/core/constellationRecords';
import type { PickerKind } from '@/core/device/sounds';
import { dmWith } from '@/core/stores/dmWith';
import { useStore } from '@/core/stores/store';
import { placeOfWriting } from '@/core/stores/writing';
import { moveKeyboardTo } from '@/platform/reach';
import { hasTouchScreen } from '@/platform/touchScreen';
import { backOr } from '@/ui/backOr';
import { flyIn, useNight } from '@/ui/flight/flight';
import { isWithin, type Screens, screens } from '@/ui/front';
import { isWideNow, type PaneTab, usePaneTab } from '@/ui/layout';
import { isSecondTap, openScreen } from '@/ui/openScreen';
import { inform } from '@/ui/overlays';
import { leaveForms } from '@/ui/unsavedForms';

/** Where everything opens: whoever leads to another screen asks here, so that each address is written once. */

/**
 * How many screens lie above the newest copy of one, among those that stand in one stack with the one in front; -1
 * without a copy.
 */
export function screensAbove(
  path: string,
  { routes, index = routes.length - 1 }: Screens,
  beneath = '',
): number {
  const addressOf = ({ name, params = {} }: Screens['routes'][number]) =>
    beneath +
    name
      .split('/')
      .filter((part) => !/^(index|__root|\(.*\))$/.test(part))
      .map((part) => `/${part.startsWith('[') ? params[part.slice(1, -1) as keyof typeof params] : part}`)
      .join('');
  const front = routes[index];
  if (front?.state) return screensAbove(path, front.state, addressOf(front));
  return routes
    .slice(0, index + 1)
    .reverse()
    .findIndex((route) => addressOf(route) === path);
}

/** Back to a screen that is open already, else on to it. The router's own would open a second copy. */
export function navigate(path: string) {
  const above = screensAbove(path, screens());
  if (above < 0) openScreen(path as Href);
  else if (above > 0) leaveForms('/constellations', () => router.dismiss(above));
}

/** Back to the tabs, with nothing above them or beside them. */
export function openTab(tab: PaneTab) {
  usePaneTab.getState().set(tab);
  if (router.canDismiss()) router.dismissAll();
  if (!isWideNow()) router.navigate(`/${tab}`);
}

// Chats

/** How many chats were asked for: the newest wish counts. */
let wishes = 0;

/** Opens a chat from anywhere. Beside the left pane it takes the place of whatever is open there. */
export function openChat(id: string) {
  wishes += 1;
  if (useStore.getState().viewing === id) {
    // Whoever chooses it once more wants to write there.
    if (!hasTouchScreen) moveKeyboardTo(placeOfWriting(id));
    return;
  }
  if (isSecondTap(id)) return;
  if (isWideNow()) leaveForms('', () => openChatBeside(id));
  else openScreen(chatScreen(id));
}

const chatScreen = (id: string) => ({ pathname: '/chat/[id]', params: { id } }) as const;

function openChatBeside(id: string) {
  if (router.canDismiss()) router.dismissAll();
  openScreen(chatScreen(id));
}

/** The same from a screen that was only the way there: going back doesn't lead to it again. */
export function openChatInstead(id: string) {
  if (isWideNow()) openChatBeside(id);
  else router.replace(chatScreen(id));
}

/** Opens the direct chat with somebody, which may have to be made first. */
export async function openDmWith(userId: string) {
  wishes += 1;
  const mine = wishes;
  const result = await dmWith(userId);
  // Whoever writes in another chat by now would go on in this one.
  if (result.ok && mine === wishes) openChat(result.data);
  else if (!result.ok) await inform("Couldn't open the chat", result.message);
}

export const openNewChat = () => openScreen('/new-chat');
export const openNewGroup = () => openScreen('/new-group');
/** In place of the screen that offers it. */
export const openNewGroupInstead = () => router.replace('/new-group');
export const openGroupSettings = (chatId: string) =>
  openScreen({ pathname: '/group/[id]', params: { id: chatId } });
/** Beside the left pane, from which one can leave the group meanwhile. Its chat may lie beneath. */
export function closeGroupSettings(chatId: string) {
  if (isWithin(`/group/${chatId}`) && router.canDismiss()) router.dismissAll();
}

/** Only the message's id: anybody can write an address, and browsers keep them. */
export const openForward = (mid: string) => openScreen({ pathname: '/forward', params: { mid } });

// Calls

const isOpen = (name: string, { routes }: Screens): boolean =>
  routes.some((route) => route.name === name || (route.state && isOpen(name, route.state)));

/** Back to the call's screen from whatever lies above it: a second one would play the shared video twice. */
export function openCall() {
  if (isOpen('call', screens())) router.dismissTo('/call');
  else openScreen('/call');
}

/** From the call's screen to what is written there, which may lie beneath it. */
export const openCallChat = (id: string) => navigate(`/chat/${id}`);

/**
 * Back from the call's screen. If the chat beneath is the one that the call was in (`from`), and it has gone on in a
 * group since, that takes its place: what is written there reaches everybody in the call.
 */
export function leaveCall(from: string | null, to: string | null) {
  const hasMoved = to !== null && to !== from && screensAbove(`/chat/${from}`, screens()) === 1;
  if (hasMoved) router.dismissTo({ pathname: '/chat/[id]', params: { id: to } });
  else backOr('/chats');
}

let chosenHost: string | undefined;
/** The screen that a friend shows. */
export function openBroadcast(userId: string) {
  chosenHost = userId;
  openScreen({ pathname: '/live/[id]', params: { id: userId } });
}
/** Whoever comes by a link hasn't chosen to be there: anybody can write one. */
export const hasChosenBroadcast = (userId: string) => userId === chosenHost;
export const forgetBroadcast = () => {
  chosenHost = undefined;
};

// People

/** `invite` is that of an invitation into a constellation, which is answered on the night side. */
export const openProfile = (id: string, invite?: string) =>
  openScreen({ pathname: '/profile/[id]', params: invite ? { id, invite } : { id } });
/** With the name that was searched for, if there is one. */
export const openAddFriend = (q?: string) => openScreen({ pathname: '/add-friend', params: q ? { q } : {} });
/** "me" stands for my own, which I can change there. */
export const openGames = (id: string) => openScreen({ pathname: '/games/[id]', params: { id } });
export const openYear = () => openScreen('/year');

// Settings

export const openEditProfile = () => openScreen('/edit-profile');
/** Of the board that the profile editor holds: one of its tiles, or without one, a new tile. */
export const openEditBoard = (kind?: string, index?: number) =>
  openScreen({ pathname: '/edit-board', params: kind ? { kind, index } : {} });
export const openSettings = () => leaveForms('', () => openTab('settings'));

/**
 * A page of the settings, by its address. Beside the left pane it takes the place of the one that is open there, and what
 * is open already stays as it is.
 */
export function openSettingsPage(page: Href & `/settings/${string}`) {
  if (isWideNow() && router.canDismiss()) leaveForms('', () => router.dismissTo(page));
  else openScreen(page);
}

export const openLinkCode = () => openScreen('/settings/link-code');
/** Back to where a code was to be entered, with the name of the game server that is linked now. */
export const backToConnectedApps = (linked: string) =>
  router.dismissTo({ pathname: '/settings/connected-apps', params: { linked } });
export const openSoundPicker = (kind: PickerKind) =>
  openScreen({ pathname: '/settings/sound', params: { kind } });

// Before sign-in

export const openLogin = () => router.dismissTo('/login');
/** With the code of the friend's link that led here. */
export const openSignUp = (friend: string) => openScreen({ pathname: '/register', params: { friend } });

// The night side

type Point = { x: number; y: number };

/** Flies to a constellation or one of its nebulas, or without a place to all of them. Who is there already only goes on. */
export function openPlace(place?: CxPlace | null, origin?: Point) {
  if (useNight.getState().phase !== 'night') {
    return flyIn(origin, place ? placePaths(place, isWideNow()) : undefined);
  }
  if (!place) return openConstellations();
  // A screen of the day side may lie above.
  if (!isWithin('/constellations')) openConstellations();
  const { constellationId: cid, nebulaId: nid } = place;
  if (!nid) openConstellation(cid);
  else openNebula(cid, nid);
}

/** The screens to open in turn, so that going back leads through them. */
export function placePaths({ constellationId, nebulaId }: CxPlace, wide: boolean): Href[] {
  if (wide) {
    const params = nebulaId ? { cid: constellationId, nebula: nebulaId } : { cid: constellationId };
    return [{ pathname: '/constellations/[cid]', params } as unknown as Href];
  }
  const home = `/constellations/${constellationId}` as const;
  return nebulaId ? ['/constellations', home, `${home}/nebula/${nebulaId}`] : ['/constellations', home];
}

export const openConstellations = () => navigate('/constellations');
/** The same from a screen with nothing to show, which doesn't stay beneath. */
export const leaveToConstellations = () => router.dismissTo('/constellations');
export const openInbox = () => navigate('/constellations/mentions');
export const openNightYou = () => navigate('/constellations/you');

/** A constellation's home, in a wide window with one of its nebulas. */
export const constellationHome = (cid: string, nebula?: string): Href => ({
  pathname: '/constellations/[cid]',
  params: nebula ? { cid, nebula } : { cid },
});
export const nebulaPlace = (cid: string, nid: string): Href => ({
  pathname: '/constellations/[cid]/nebula/[nid]',
  params: { cid, nid },
});
/** From within the night side, where nobody has to fly. */
export const openConstellation = (cid: string, nebula?: string) => openScreen(constellationHome(cid, nebula));
/** The same from a screen that lies above it, which closes. */
export const backToConstellation = (cid: string, nebula?: string) =>
  router.dismissTo(constellationHome(cid, nebula));
/** As the window turns wide: a nebula moves from its own screen into its constellation's home, mostly the one beneath. */
export const openBeside = (cid: string, nid: string) =>
  screensAbove(`/constellations/${cid}`, screens()) === 1
    ? backToConstellation(cid, nid)
    : router.replace(constellationHome(cid, nid));
/** As it turns narrow: above the home, whose address names none then. */
export function openAbove(cid: string, nid: string) {
  router.setParams({ nebula: undefined });
  router.push(nebulaPlace(cid, nid));
}
/** Wide windows show it in its constellation's home. */
export const openNebula = (cid: string, nid: string) =>
  isWideNow() ? openConstellation(cid, nid) : openScreen(nebulaPlace(cid, nid));

/** Looks for messages. */
export const openCxSearch = (cid: string) =>
  openScreen({ pathname: '/constellations/[cid]/search', params: { cid } });
export const openMembers = (cid: string) =>
  openScreen({ pathname: '/constellations/[cid]/members', params: { cid } });

/** What somebody may change of a constellation, and of their own place in it. */
export const openCxSettings = (cid: string) =>
  openScreen({ pathname: '/constellations/[cid]/settings', params: { cid } });

type CxSettingsPage =
  | 'overview'
  | 'nebulas'
  | 'roles'
  | 'members'
  | 'invites'
  | 'moderation'
  | 'integrations'
  | 'integration-new'
  | 'live-alerts'
  | 'notifications'
  | 'answers'
  | 'delete';

const cxSettingsPage = (page: CxSettingsPage) => (cid: string) =>
  openScreen({ pathname: `/constellations/[cid]/settings/${page}`, params: { cid } });

export const openCxOverview = cxSettingsPage('overview');
export const openCxNebulas = cxSettingsPage('nebulas');
export const openCxRoles = cxSettingsPage('roles');
export const openCxRole = (cid: string, rid: string) =>
  openScreen({ pathname: '/constellations/[cid]/settings/role/[rid]', params: { cid, rid } });
export const openCxMembers = cxSettingsPage('members');
export const openCxInvites = cxSettingsPage('invites');
export const openCxLog = cxSettingsPage('moderation');
export const openCxIntegrations = cxSettingsPage('integrations');
export const openNewKey = cxSettingsPage('integration-new');
export const openCxLiveAlerts = cxSettingsPage('live-alerts');
export const openCxNotifications = cxSettingsPage('notifications');
export const openCxAnswers = cxSettingsPage('answers');
export const openCxDelete = cxSettingsPage('delete');

/** With what it is to look for. */
export const openDirectory = (wanted: { type?: string; tag?: string } = {}) =>
  openScreen({ pathname: '/constellations/directory', params: wanted });

/** Flies there from the chats, so that going back leads to all constellations. */
const flyOver = (paths: Href[]) => flyIn(undefined, [...new Set<Href>(['/constellations', ...paths])]);

export const flyToPlace = (place?: CxPlace) => flyOver(place ? placePaths(place, isWideNow()) : []);
export const flyToInbox = () => flyOver(['/constellations/mentions']);

type ThreadPlace = { cid: string; nid: string; tid: string };
const threadPlace = (place: ThreadPlace) =>
  ({ pathname: '/constellations/[cid]/thread/[tid]', params: place }) as const;

/** A trail of a nebula, or a signal of a forum. */
export const openThread = (place: ThreadPlace) => openScreen(threadPlace(place));
/** In place of the page on which it was written. */
export const openThreadInstead = (place: ThreadPlace) => router.replace(threadPlace(place));
export const openNewSignal = (cid: string, nid: string) =>
  openScreen({ pathname: '/constellations/[cid]/new-post', params: { cid, nid } });

/** The voice nebula that I'm in. */
export const openVoice = () => navigate('/constellations/voice');
/** The same from the day side. Going back leads there again. */
export function flyToVoice() {
  if (useNight.getState().phase !== 'night') return flyIn(undefined, '/constellations/voice');
  // A screen of the day side may lie above.
  if (!isWithin('/constellations')) openConstellations();
  openVoice();
}

/** Once I'm let into it. On a phone, the nebula's own page was only the way in: going back doesn't lead there again. */
export function arriveInVoice({ constellationId, nebulaId }: CxPlace) {
  const isAtDoor = isWithin(`/constellations/${constellationId}/nebula/${nebulaId}`);
  const isOpen = screensAbove('/constellations/voice', screens()) >= 0;
  if (isAtDoor && !isOpen && useNight.getState().phase === 'night') router.replace('/constellations/voice');
  else flyToVoice();
}
