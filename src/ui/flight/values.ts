import { cancelAnimation, Easing, makeMutable, withDelay, withTiming } from 'react-native-reanimated';
import { WARP_MS } from '../sky/skyData';

/** From 0, in place, to 1, gone. */
export const homeAway = makeMutable(0);
export const nightAway = makeMutable(0);
/** From 0 to 1, in place. */
export const contentIn = makeMutable(1);
let warpEnd = 0;
/** For how many ms the stars have been on their way, or null while they stand still. */
export const warpAge = () => (Date.now() < warpEnd ? WARP_MS - (warpEnd - Date.now()) : null);

let cameIn = 0;
/** Whether a screen that opens now comes in by a flight: until it has, one sees what lies behind it. */
export const isComingIn = () => Date.now() < cameIn;

/** The disc's radius, as a share of what covers the window. */
export const circle = makeMutable(0);
/** Runs the swarm of the flight home. */
export const swarmClock = makeMutable(0);
/** 1 as soon as the night screens are drawn: then the disc is hidden. */
export const nightReady = makeMutable(1);
export const windowWidth = makeMutable(390);

const away = Easing.bezier(0.5, 0, 0.75, 0);
const grow = Easing.bezier(0.22, 0.7, 0.2, 1);
const comeBack = Easing.bezier(0.2, 0.7, 0.2, 1);

export const SWARM_MS = 2100;

/** Ends every movement with the night in place, or with home in place. */
export function settle(place: 'night' | 'home') {
  warpEnd = 0;
  cameIn = 0;
  for (const value of [homeAway, nightAway, contentIn]) cancelAnimation(value);
  homeAway.set(place === 'night' ? 1 : 0);
  nightAway.set(0);
  contentIn.set(1);
}

export function moveIn(quick: boolean) {
  for (const value of [nightReady, nightAway, circle, homeAway, contentIn]) value.set(0);
  warpEnd = quick ? 0 : Date.now() + WARP_MS;
  homeAway.set(withTiming(1, { duration: quick ? 320 : 800, easing: away }));
  circle.set(withTiming(1, { duration: quick ? 380 : 950, easing: grow }));
  const [delay, duration] = quick ? [380, 240] : [1050, 650];
  cameIn = Date.now() + delay + duration;
  contentIn.set(withDelay(delay, withTiming(1, { duration, easing: Easing.out(Easing.ease) })));
}

export function moveHome(quick: boolean) {
  const leave = withTiming(1, { duration: quick ? 340 : 900, easing: away });
  const arrive = withTiming(0, { duration: quick ? 380 : 950, easing: comeBack });
  nightAway.set(quick ? leave : withDelay(250, leave));
  homeAway.set(withDelay(quick ? 60 : 350, arrive));
  if (quick) return;
  swarmClock.set(0);
  swarmClock.set(withTiming(SWARM_MS, { duration: SWARM_MS, easing: Easing.linear }));
}
