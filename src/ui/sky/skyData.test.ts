/*
 * Holds the drawn sky and the fireflies' rounds to what the drawing code relies on. The sky comes
 * from one seeded row of fractions, so exact values can be expected, while timing and motion are
 * checked as bounds over whole lists.
 */
import { COMING_MS, TRANSITION, WARP_MS } from './skyData';
import { wanderPaths, wanderRound } from './wander';

// Each value takes the next fraction of the row, so one more, one fewer or a reordered draw shifts
// all that follow. From seed 42 the first fraction is 206659 / 233280 = 0.886, and 0.886 * 98 + 1
// gives the first x, 87.8.
test('the sky is the same on every device', () => {
  const { stars, swarm } = TRANSITION;
  expect(stars.slice(0, 3)).toMatchObject([
    { x: 87.8, y: 81.1, size: 4, color: '#ffb347', delay: 293 },
    { x: 56.1, y: 71.7, size: 2, color: '#e9d5c4', delay: 267 },
    { x: 77.5, y: 70.6, size: 2, color: '#f9b26b', delay: 360 },
  ]);
  // The swarm is drawn after the 112 stars and the shuffle of places, so this also guards the
  // number of draws before it. A drift down of 31 goes with a tilt of -6, as both come from one
  // direction.
  expect(swarm[0]).toEqual({
    top: 48.6,
    w: 85,
    delay: 604,
    dur: 1142,
    dy: 31,
    rot: -6,
    flap: 228,
    bobDelay: 68,
  });
});

// A star sets off by 380 ms and takes 1100, so 1480 at the latest, under 1500. A firefly has at
// most 660 ms of delay and 1250 - 3 * 22 + 150 = 1334 of flight, 1994 together.
test('every star has settled when a warp ends, and every firefly has crossed when the flight home does', () => {
  expect(TRANSITION.stars.filter((star) => star.delay + COMING_MS >= WARP_MS)).toEqual([]);
  expect(TRANSITION.swarm.filter((fly) => fly.delay + fly.dur >= 2100)).toEqual([]);
});

test('a firefly ends its round where it began it, and never jumps', () => {
  for (const path of wanderPaths(5, 5)) {
    const places = wanderRound(path);
    const [first, last] = [places[0], places.at(-1)] as [(typeof places)[0], (typeof places)[0]];
    expect([last.x, last.y]).toEqual([expect.closeTo(first.x), expect.closeTo(first.y)]);
    // The turn adds up without being cut at 360, so after a round it may be whole circles away
    // from its start. The cosine takes 0 and 360 as the same.
    expect(Math.cos(((last.turn - first.turn) * Math.PI) / 180)).toBeCloseTo(1, 2);
    // The first place is cut off, so index `at` points at the place before the current one in the
    // full list.
    const steps = places
      .slice(1)
      .map(({ x, y }, at) => Math.hypot(x - (places[at]?.x ?? 0), y - (places[at]?.y ?? 0)));
    expect(Math.max(...steps)).toBeLessThan(45);
  }
});
