export {
  flyHome,
  flyIn,
  type NightState,
  nightGone,
  nightMounted,
  registerNightExit,
  useNight,
} from './flight';
export { useContentInStyle, useHomeAwayStyle, useNightAwayStyle } from './flightStyles';
export { NightOverlay } from './NightOverlay';
export { contentIn, homeAway, nightAway, warpClock } from './values';
