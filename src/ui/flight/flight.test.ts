/*
 * Follows flights through their phases on a fake clock, with the animation values and the router
 * replaced. What is checked is the phase, the routes pushed and the order of callbacks. The
 * flight's state lives in its module and outlasts a test, so it is brought home before each one.
 */
import { router } from 'expo-router';
import { useReduceMotion } from '../motion';
import { flyHome, flyIn, nightGone, registerNightExit, useNight } from './flight';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
// Makes the short flight the default: arrival after 380 ms, home again after 520.
jest.mock('@/core/stores/cxPlace', () => ({ quickHop: () => true }));
jest.mock('@/core/device/haptic', () => ({ haptic: { light: () => {}, soft: () => {} } }));
// A real store, so that a test can switch reduced motion on. It is created inside the factory
// because jest lifts mocks above the imports.
jest.mock('../motion', () => {
  const useReduceMotion = jest.requireActual('zustand').create(() => ({ on: false }));
  return { useReduceMotion, reduceMotion: () => useReduceMotion.getState().on };
});
jest.mock('./values', () => ({
  SWARM_MS: 2100,
  moveHome: () => {},
  moveIn: () => {},
  settle: () => {},
  nightAway: { set: () => {} },
  nightReady: { set: () => {} },
}));

const opened = () => jest.mocked(router.push).mock.calls.map(([route]) => route);
const phase = () => useNight.getState().phase;
const wait = (ms: number) => jest.advanceTimersByTime(ms);

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(router.push).mockClear();
  nightGone();
});

test('flies in, opens the routes one after the other, and flies home before what comes after', () => {
  // The first route opens on arrival at 380 ms, the second 40 ms later.
  flyIn({ x: 1, y: 2 }, ['/a', '/b'] as never);
  expect(phase()).toBe('in');
  wait(379);
  expect(opened()).toEqual([]);
  wait(1);
  expect([phase(), opened()]).toEqual(['night', ['/a']]);
  wait(40);
  expect(opened()).toEqual(['/a', '/b']);

  const done: string[] = [];
  registerNightExit(() => done.push(`exit ${phase()}`));
  flyHome(() => done.push('after'));
  // The exit runs at 420 ms and what comes after it at 460, so 459 lies just between them. Another
  // 61 reach 520, where the phase turns to home.
  wait(459);
  expect(done).toEqual(['exit out']);
  wait(61);
  expect([phase(), done]).toEqual(['home', ['exit out', 'after']]);
  registerNightExit();
});

test('what is asked in the middle of a flight', () => {
  const after = jest.fn();
  flyIn();
  // Not in the night yet, so this does nothing and its callback is dropped. The next call opens
  // its route at once and leaves the flight running.
  flyHome(after);
  flyIn(undefined, '/extra' as never);
  expect([phase(), opened()]).toEqual(['in', ['/extra']]);
  wait(400);
  expect(opened()).toEqual(['/extra', '/constellations']);

  // The long way home lasts the 2100 ms of SWARM_MS, and a flight in asked for meanwhile is
  // ignored, routes included.
  flyHome(undefined, { quick: false });
  flyIn(undefined, '/dropped' as never);
  wait(2099);
  expect(phase()).toBe('out');
  wait(1);
  expect(phase()).toBe('home');
  expect(opened()).not.toContain('/dropped');
  expect(after).not.toHaveBeenCalled();
});

test('a night that goes away by itself calls off the flight', () => {
  flyIn();
  nightGone();
  // Far beyond the 380 ms at which the flight would have arrived.
  wait(5000);
  expect([phase(), opened()]).toEqual(['home', []]);
});

test('with less motion wanted, it is there at once', () => {
  useReduceMotion.setState({ on: true });
  flyIn();
  expect([phase(), opened()]).toEqual(['night', ['/constellations']]);
  flyHome();
  expect(phase()).toBe('home');
  // The store is shared by the tests, so it is set back.
  useReduceMotion.setState({ on: false });
});
