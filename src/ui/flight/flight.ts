import type { Href } from 'expo-router';
import { create } from 'zustand';
import { haptic } from '@/core/device/haptic';
import { onSignOut } from '@/core/session';
import { quickHop } from '@/core/stores/cxPlace';
import { closeDialogs } from '../layers/layers';
import { reduceMotion } from '../motion';
import { isSecondTap, openScreen } from '../openScreen';
import { leaveForms } from '../unsavedForms';
import { moveHome, moveIn, nightAway, nightReady, SWARM_MS, settle } from './values';

type Point = { x: number; y: number };

export type NightState = {
  /** Between the chats, "home", and the communities, "night". */
  phase: 'home' | 'in' | 'night' | 'out';
  /** Where the night grows from, in the window. A coordinate of 0 was not given. */
  origin: Point;
  /** The short form, for those who already belong to a constellation. */
  quick?: boolean;
};

export const useNight = create<NightState>()(() => ({ phase: 'home', origin: { x: 0, y: 0 } }));

type FlightOptions = { quick?: boolean };

/** Steps of the flight under way. The next flight calls them off. */
let steps: ReturnType<typeof setTimeout>[] = [];

const step = (ms: number, act: () => void) => steps.push(setTimeout(act, ms));

function callOff() {
  steps.forEach(clearTimeout);
  steps = [];
}

/** One after the other, so that each finds the one beneath it in place. */
function open(routes: Href[]) {
  routes.forEach((route, at) => {
    if (at === 0) openScreen(route);
    else setTimeout(() => openScreen(route), at * 40);
  });
}

/** Takes the user to the communities. Already there, it only opens the routes; on the way home, it does nothing. */
export function flyIn(origin?: Point, routes?: Href | Href[], { quick = quickHop() }: FlightOptions = {}) {
  const { phase, origin: last } = useNight.getState();
  const given = routes === undefined ? undefined : Array.isArray(routes) ? routes : [routes];
  const again = isSecondTap(given ?? []);
  if (!again && (phase === 'night' || phase === 'in')) open(given ?? []);
  if (phase !== 'home') return;

  callOff();
  haptic.light();
  const arrive = () => {
    useNight.setState({ phase: 'night' });
    open(given ?? ['/constellations']);
  };
  if (reduceMotion()) {
    settle('night');
    arrive();
    return;
  }
  moveIn(quick);
  useNight.setState({ phase: 'in', origin: origin ?? last, quick });
  step(quick ? 380 : 950, arrive);
  step(quick ? 420 : 1050, haptic.soft);
}

let leaveNight: (() => void) | undefined;

/** What takes the night screens off the stack. */
export function registerNightExit(exit?: () => void) {
  leaveNight = exit;
}

/** Takes the user back to the chats, then does what comes `after`. Anywhere but in the night it does nothing. */
export function flyHome(after?: () => void, { quick = quickHop() }: FlightOptions = {}) {
  leaveForms('/constellations', () => fly(quick, after));
}

function fly(quick: boolean, after?: () => void) {
  if (useNight.getState().phase !== 'night') return;
  // A friend's message can be opened above a sheet. What is sent from that goes to where it was opened.
  closeDialogs();
  callOff();
  haptic.light();
  const leave = (pause: number) => {
    leaveNight?.();
    if (after) setTimeout(after, pause);
  };
  if (reduceMotion()) {
    leave(60);
    settle('home');
    useNight.setState({ phase: 'home' });
    return;
  }
  useNight.setState({ phase: 'out', quick });
  moveHome(quick);
  step(quick ? 420 : 1200, () => leave(quick ? 40 : 60));
  step(quick ? 520 : SWARM_MS, () => {
    nightAway.set(0);
    useNight.setState({ phase: 'home', quick: false });
  });
}

/** The night screens are drawn. */
export const nightMounted = () => nightReady.set(1);

/** The night screens were left in another way than by flying home. */
export function nightGone() {
  callOff();
  settle('home');
  nightReady.set(1);
  useNight.setState({ phase: 'home' });
}

onSignOut(nightGone);
