export type Star = {
  /** Percent of the field. */
  x: number;
  y: number;
  size: number;
  color: string;
  gold: boolean;
  /** When it sets off in a warp, in ms. */
  delay: number;
};

export type SwarmFirefly = {
  /** Percent of the height. */
  top: number;
  w: number;
  delay: number;
  dur: number;
  /** How far it drifts down. */
  dy: number;
  rot: number;
  flap: number;
  bobDelay: number;
};

/** The same seed always gives the same row of fractions. */
export function seeded(seed: number) {
  let state = seed;
  return () => {
    state = (state * 9301 + 49297) % 233280;
    return state / 233280;
  };
}

const tenths = (value: number) => Math.round(value * 10) / 10;

function drawSky() {
  const draw = seeded(42);
  const pick = <Item>(list: readonly [Item, ...Item[]]) => list[Math.floor(draw() * list.length)] ?? list[0];

  const stars = Array.from({ length: 112 }, (_, i): Star => {
    const gold = i % 6 === 0;
    return {
      x: tenths(draw() * 98 + 1),
      y: tenths(draw() * 98 + 1),
      size: gold ? pick([3, 4]) : pick([1.5, 2, 2, 2.5]),
      color: gold ? '#ffb347' : pick(['#e9d5c4', '#f5ede6', '#f9b26b']),
      gold,
      delay: Math.round(draw() * 380),
    };
  });

  const places = Array.from({ length: 30 }, (_, k) => 2 + (90 * k) / 29);
  for (let j = 29; j > 0; j--) {
    const k = Math.floor(draw() * (j + 1));
    [places[j], places[k]] = [places[k] as number, places[j] as number];
  }
  const swarm = places.map((place): SwarmFirefly => {
    const w = Math.round(22 + draw() ** 2.2 * 110);
    const direction = Math.floor(draw() * 3) - 1;
    return {
      w,
      dy: direction * Math.round(20 + draw() * 60),
      delay: Math.round(draw() * 660),
      dur: Math.round(1250 - 3 * w + draw() * 150),
      flap: Math.round(110 + draw() * 120),
      bobDelay: Math.round(draw() * 420),
      top: tenths(place),
      rot: -6 * direction,
    };
  });
  return { stars, swarm };
}

/** One sky for all: the stars of the flight are those of the night side, so that one goes over into the other. */
export const TRANSITION = drawSky();

/** Within so many ms all stars of a flight have come in, each on a way of its own. */
export const WARP_MS = 1500;
export const COMING_MS = 1100;
