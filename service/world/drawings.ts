/*
 * Draws the pictures of the seeded world as SVG text, from portraits and landscapes to stickers
 * and moving emoji. The functions put shapes together and pass them to drawing, which wraps them
 * in an svg element and hands the encoded bytes to picture. Where a drawing varies, the bytes of a
 * SHA-256 digest of its name, text or id serve as dice, so the same input gives the same picture
 * and nothing has to be stored.
 */
import { createHash } from 'node:crypto';
import type { GifItem } from '@/core/records';
import { type Picture, picture } from '../server/pictures';

/**
 * A digest has 32 bytes, so dice 0 to 31 exist; the fallbacks to 0 below mostly satisfy the type
 * checker.
 */
const hash = (text: string) => createHash('sha256').update(text).digest();

/**
 * A Look names entries of these lists by position, and dice are taken modulo the length.
 * Reordering or extending a list therefore changes portraits that exist already.
 */
const SKIN = ['#f6d3b3', '#e8b48c', '#c98d62', '#9a6240', '#6f4430'];
const HAIR = ['#2c2230', '#5a3825', '#a65f2e', '#d9a441', '#8b2f3f', '#3d4a7a', '#cfc6bd'];
const SKY = [
  ['#ffd6a5', '#ff8fa3'],
  ['#bde0fe', '#7aa2ff'],
  ['#c7f9cc', '#57cc99'],
  ['#e2c6ff', '#9d7bff'],
  ['#fff1a8', '#f7b267'],
  ['#b8f2e6', '#3aa6b9'],
  ['#ffc8dd', '#c77dff'],
];
const SHIRT = ['#33415c', '#f25f5c', '#247ba0', '#f4a259', '#5b8e7d', '#6d597a', '#fefae0'];

/** Behind the head, then over it. */
const HAIRCUTS: [string, string][] = [
  // long
  ['M54 104q0-62 74-62t74 62v86H54z', 'M70 112q2-50 58-50t58 50q-28-8-44-30-24 26-72 30z'],
  // short
  ['', 'M68 112q-6-62 60-62t60 62q-10-24-28-30-40 10-72-2-14 12-20 32z'],
  // bun
  ['M128 18a26 26 0 1 0 .1 0z', 'M68 114q0-60 60-60t60 60q-16-34-60-34t-60 34z'],
  // curls
  [
    'M62 116a28 28 0 0 1 6-44 34 34 0 0 1 52-26 34 34 0 0 1 58 14 32 32 0 0 1 18 56 26 26 0 0 1-12 40H74a26 26 0 0 1-12-40z',
    'M72 108q4-36 28-34 14-12 30 0 16-8 30 4 24-2 24 30-20-20-56-18-38-2-56 18z',
  ],
  // side parting, to the chin
  ['M58 106q0-58 70-58t70 58v48H58z', 'M70 120q-4-60 58-60 58 0 58 60-12-36-76-46-14 30-40 46z'],
];

/**
 * The empty first entry leaves the face plain; the others add glasses or red cheeks.
 */
const EXTRAS = [
  '',
  '<g fill="none" stroke="#33303f" stroke-width="4"><circle cx="106" cy="122" r="15"/><circle cx="150" cy="122" r="15"/><path d="M121 120q7-5 14 0"/></g>',
  '<g fill="#e5736f" opacity=".35"><circle cx="94" cy="140" r="9"/><circle cx="162" cy="140" r="9"/></g>',
];

/** Places in the lists above: sky, skin, hair, haircut, shirt and extras. */
export type Look = [number, number, number, number, number, number];

/** A drawn person, always the same for the same name. */
export function portrait(
  name: string,
  [sky, skinTone, hairColor, cut, shirt, extra]: Partial<Look> = [],
): Picture {
  const dice = hash(`portrait ${name}`);
  // Every trait reads a byte of its own, so fixing one by hand leaves the others alone. A given
  // number wins, even 0, since the default only replaces undefined. A byte of 203 among the 5
  // skins gives 203 % 5 = 3, the fourth.
  const pick = <T>(list: T[], n: number, chosen = dice[n] ?? 0) => list[chosen % list.length] as T;
  const [light, dark] = pick(SKY, 0, sky) as [string, string];
  const skin = pick(SKIN, 1, skinTone);
  const hair = pick(HAIR, 2, hairColor);
  const [behind, over] = pick(HAIRCUTS, 3, cut);
  // SVG paints in the order of the text: back hair, neck and shirt, head, front hair, then the
  // face. Moving a part would hide it or cover another. Byte 5 lifts the mouth by 0 to 3 units.
  return drawing(
    256,
    256,
    `<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>
<path fill="url(#s)" d="M0 0h256v256H0z"/><circle cx="200" cy="56" r="90" fill="#fff" opacity=".18"/>
<path fill="${hair}" d="${behind}"/>
<path fill="${skin}" d="M108 150h40v50h-40z"/><path fill="${pick(SHIRT, 4, shirt)}" d="M36 256q4-64 68-70 24 22 48 0 64 6 68 70z"/>
<path fill="#000" opacity=".1" d="M108 172q20 14 40 0v10q-20 16-40 0z"/>
<ellipse cx="128" cy="122" rx="52" ry="58" fill="${skin}"/><path fill="${hair}" d="${over}"/>
<g fill="#33303f"><circle cx="106" cy="122" r="5"/><circle cx="150" cy="122" r="5"/></g>
<path d="M110 ${148 - ((dice[5] ?? 0) % 4)}q18 16 36 0" fill="none" stroke="#33303f" stroke-width="4" stroke-linecap="round"/>${pick(EXTRAS, 6, extra)}`,
  );
}

/**
 * Shapes are measured in the picture's own width and height, unless they bring an inner svg with
 * its own viewBox, as scene and gifPicture do.
 */
export const drawing = (width: number, height: number, shapes: string): Picture =>
  picture(
    'image/svg+xml',
    new TextEncoder().encode(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${shapes}</svg>`,
    ),
  );

const SKIES = [
  ['#2b2d6e', '#f08a8a', '#ffd7a1'],
  ['#7cc6fe', '#cfeeff', '#fffbe0'],
  ['#141432', '#3f3a7d', '#8d6bb8'],
  ['#ff9a76', '#ffc893', '#fff0c9'],
];

/** A landscape, always the same for the same text. */
export function scene(text: string, width = 960, height = 640, over = ''): Picture {
  const dice = hash(`scene ${text}`);
  // Scales a byte to between 0 and max, both included: 51 with a max of 170 gives 34.
  const roll = (n: number, max: number) => ((dice[n] ?? 0) / 255) * max;
  const [top, middle, low] = SKIES[(dice[0] ?? 0) % SKIES.length] ?? [];
  // Night is known by the top colour of the third entry in SKIES. The two have to change together,
  // or the stars and the smaller moon are gone.
  const isNight = top === '#141432';
  // Nine points, 120 apart, reach from 0 to 960. As y grows downwards, subtracting lifts a point
  // by up to rise above from. Bytes n to n + 8 are read, so n may be 23 at most; the calls below
  // go up to 22.
  const ridge = (from: number, rise: number, n: number, color: string) => {
    const points = Array.from({ length: 9 }, (_, i) => `${i * 120} ${from - roll(n + i, rise)}`);
    return `<path fill="${color}" d="M0 640L${points.join('L')}V640z"/>`;
  };
  // Across reads the bytes from the front and down reads them from the back, which spreads 28
  // stars with one digest. By day the length is 0 and nothing is drawn.
  const stars = Array.from(
    { length: isNight ? 28 : 0 },
    (_, i) => `<circle cx="${roll(i, 960)}" cy="${roll(31 - i, 300)}" r="${1 + (i % 3)}"/>`,
  );
  const water = (dice[1] ?? 0) % 2 === 0;
  // The landscape is drawn at 960 by 640 and scaled until it covers the wanted size, with the
  // overhang cut off evenly. For a cover of 264 by 352 the scale is 0.55, so it becomes 528 wide
  // and loses 132 on each side. What comes in over lies outside the inner svg and uses the final
  // size.
  return drawing(
    width,
    height,
    `<svg viewBox="0 0 960 640" width="${width}" height="${height}" preserveAspectRatio="xMidYMid slice">
<defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="${top}"/><stop offset=".6" stop-color="${middle}"/><stop offset="1" stop-color="${low}"/></linearGradient></defs>
<path fill="url(#a)" d="M0 0h960v640H0z"/><g fill="#fff" opacity=".8">${stars.join('')}</g>
<circle cx="${200 + roll(2, 560)}" cy="${150 + roll(3, 160)}" r="${isNight ? 38 : 56}" fill="#fff6dc" opacity=".92"/>
${ridge(430, 170, 4, '#5d6a9a')}${ridge(500, 120, 10, '#3f5578')}
${water ? '<path fill="#6fa3c4" opacity=".9" d="M0 490h960v150H0z"/><path stroke="#fff" stroke-width="3" opacity=".35" d="M80 530h190M420 560h240M700 520h120M210 600h160"/>' : ridge(560, 70, 18, '#2f4a4a')}
${ridge(640, 70, 22, '#22343c')}</svg>${over}`,
  );
}

/** A game's cover: a landscape with its name. */
export function gameCover(name: string): Picture {
  // Breaks the name into lines of at most 12 characters that end where a word ends: "Slow Boats at
  // Sea" gives "Slow Boats" and "at Sea", at heights 92 and 132. An empty name matches nothing and
  // gets no title.
  const lines = name.match(/\S.{0,11}(?!\S)/g) ?? [];
  const title = lines.map(
    (line, i) => `<text x="18" y="${92 + i * 40}">${line.replace('&', '&amp;')}</text>`,
  );
  return scene(
    name,
    264,
    352,
    `<g font-family="sans-serif" font-size="36" font-weight="800" fill="#fff" stroke="#22343c" stroke-width="7" stroke-linejoin="round" paint-order="stroke">${title.join('')}</g>`,
  );
}

/**
 * Shared with the code that stores and attaches stickers, so that the size they state is the size
 * drawn.
 */
export const STICKER = { width: 320, height: 320 };

/** One emoji with a white rim. */
export const sticker = (emoji: string): Picture =>
  drawing(
    STICKER.width,
    STICKER.height,
    `<g font-size="230" text-anchor="middle"><text x="160" y="242" fill="#fff" stroke="#fff" stroke-width="22" stroke-linejoin="round">${emoji}</text><text x="160" y="242">${emoji}</text></g>`,
  );

/**
 * Each list of values ends where it began, so the endless repeat has no jump. The spin turns
 * around 100 80, the middle of the viewBox in gifPicture.
 */
const GIF_MOVES = {
  bounce: 'attributeName="transform" type="translate" values="0 0;0 -46;0 0"',
  spin: 'attributeName="transform" type="rotate" values="-14 100 80;14 100 80;-14 100 80"',
};

/** A moving drawing: one large emoji that jumps or sways. The title begins with it. */
export function gifPicture({ id, title, width, height }: GifItem): Picture {
  // The dice come from the id, not the title, so a new title keeps the colours and the move.
  const dice = hash(id);
  const [light, dark] = SKY[(dice[0] ?? 0) % SKY.length] ?? [];
  const move = (dice[1] ?? 0) % 2 ? GIF_MOVES.bounce : GIF_MOVES.spin;
  return drawing(
    width,
    height,
    `<svg viewBox="0 0 200 160" width="${width}" height="${height}" preserveAspectRatio="xMidYMid slice">
<path fill="${light}" d="M-200-200h600v560h-600z"/><circle cx="100" cy="88" r="70" fill="${dark}" opacity=".45"/>
<g><text x="100" y="118" font-size="84" text-anchor="middle">${title.split(' ')[0]}</text>
<animateTransform ${move} dur="0.9s" repeatCount="indefinite"/></g></svg>`,
  );
}

/** Stands for the first picture of any film. */
export const film = drawing(
  640,
  360,
  '<path fill="#2b2d4a" d="M0 0h640v360H0z"/><g fill="#fff" opacity=".14"><path d="M0 0h640v36H0zM0 324h640v36H0z"/></g><circle cx="320" cy="180" r="90" fill="#ff8fa3" opacity=".5"/>',
);
