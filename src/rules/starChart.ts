/** One nebula of a constellation, as its star shows it. */
export type SkyEntry = { chatting?: boolean | null; voice?: number | null; news?: boolean | null };

/** Positions are fractions of the chart's width and height; links join stars by their place in the list. */
export type StarChartData = {
  stars: { x: number; y: number; big: boolean; bright: boolean }[];
  links: [number, number][];
};

/** A constellation's picture: its id alone places the stars, so it looks the same on every device. */
export function starChartFor(constellationId: string, sky: SkyEntry[] = []): StarChartData {
  const draw = fractions(hash(constellationId));
  const count = sky.length > 0 ? Math.min(Math.max(sky.length, 3), 7) : 4 + Math.floor(draw() * 3);
  const stars = Array.from({ length: count }, (_, i) => {
    const x = 0.08 + (0.84 * (i + 0.5)) / count + (draw() - 0.5) * (0.5 / count);
    const y = 0.15 + draw() * 0.7;
    const entry = sky[i];
    return {
      x: thousandths(x),
      y: thousandths(y),
      big: entry ? entry.chatting === true || (entry.voice ?? 0) > 0 : i === 0,
      bright: entry?.news === true,
    };
  });
  return { stars, links: stars.slice(1).map((_, i) => [i, i + 1]) };
}

const thousandths = (value: number) => Math.round(value * 1000) / 1000;

/** FNV-1a over UTF-16 units. */
function hash(text: string) {
  let state = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) state = Math.imul(state ^ text.charCodeAt(i), 0x01000193);
  return state;
}

/** The mulberry32 generator: each call gives the next fraction from 0 up to 1. */
function fractions(seed: number) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), state | 1);
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}
