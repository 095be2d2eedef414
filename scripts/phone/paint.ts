/*
 * Paints the tree of views onto a canvas and writes it as a PNG. `takePicture` scales the pen
 * once, so the rest counts in the layout's units, and `paint` goes down from each root with the
 * boxes from `boxOf`. For each view it saves the pen, applies opacity and transform, draws shadow,
 * background, content and border, and restores it, so children inherit these and siblings don't.
 * Views share one pen, so images are awaited in turn to keep what is in front in front.
 */
import { writeFileSync } from 'node:fs';
import { createCanvas, type Image, loadImage, type SKRSContext2D as Pen } from '@napi-rs/canvas';
import { colorOf, svgOf } from './art';
import { HEIGHT, INSETS, WIDTH } from './device';
import { fieldInUse, KEYBOARD } from './keyboard';
import type { Box } from './layout';
import { heightOf, linesOf } from './lines';
import { boxOf } from './places';
import { type Drawn, isArt, isField, isText, type Props, roots } from './tree';

/** Draws what somebody would see on the phone. */

const SCALE = 2;
/**
 * As 32 bits this is 0xFF000000: alpha comes first, so it's opaque black.
 */
const BLACK = -0x1000000;
/** In place of what a camera sends in a call. */
const CAMERA = '#4A7A9C';

/**
 * '25%' of 200 is 50; a number stays as it is, and null or undefined counts as 0.
 */
const partOf = (value: unknown, whole: number) =>
  typeof value === 'string' && value.endsWith('%')
    ? (Number.parseFloat(value) / 100) * whole
    : Number(value ?? 0);

/**
 * In the order in which `roundRect` takes its radii.
 */
const CORNERS = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'];

/** The edge of a view, `further` out on each side. */
function trace(pen: Pen, { x, y, width, height }: Box, props: Props, further = 0) {
  const shorter = Math.min(width, height);
  // A radius is held to half of the shorter side, then grows or shrinks with the edge: in a box of
  // 40 by 100, 999 becomes 20, and 19 with `further` at -1. Square corners stay square.
  const radii = CORNERS.map((corner) => {
    const radius = partOf(props[`border${corner}Radius`] ?? props.borderRadius, shorter);
    return radius > 0 ? Math.max(0, Math.min(radius, shorter / 2) + further) : 0;
  });
  const size = (length: number) => Math.max(0, length + 2 * further);
  // Adds to the current path without beginning one. Callers begin it, and may trace two edges to
  // fill or clip what lies between.
  pen.roundRect(x - further, y - further, size(width), size(height), radii);
}

function turn(
  pen: Pen,
  { x, y, width, height }: Box,
  { transform, transformOrigin = ['50%', '50%'] }: Props,
) {
  // The pen goes to the origin of the transform, by default the middle, takes the steps there in
  // their order, and goes back.
  const [across, down] = [x + partOf(transformOrigin[0], width), y + partOf(transformOrigin[1], height)];
  pen.translate(across, down);
  for (const step of transform)
    for (const [kind, value] of Object.entries<string | number | null>(step)) {
      // A missing value changes nothing: 1 for scales, 0 for the rest. '45deg' is read as 45.
      const number = Number.parseFloat(String(value ?? (/^scale/.test(kind) ? 1 : 0)));
      if (kind === 'translateX') pen.translate(partOf(value, width), 0);
      if (kind === 'translateY') pen.translate(0, partOf(value, height));
      // A plain `scale` matches this line and the next, so it works on both axes; `scaleX` and
      // `scaleY` match one each.
      if (/^scaleX?$/.test(kind)) pen.scale(number, 1);
      if (/^scaleY?$/.test(kind)) pen.scale(1, number);
      // Without 'deg' the number is taken as radians.
      if (/^rotateZ?$/.test(kind))
        pen.rotate(String(value).endsWith('deg') ? (number * Math.PI) / 180 : number);
    }
  pen.translate(-across, -down);
}

/** Outside of the view only, as nothing shows through it. */
function shade(pen: Pen, box: Box, props: Props) {
  // Farther than the picture is wide or high, so what is moved by this much can't be seen.
  const away = 2 * (WIDTH + HEIGHT);
  for (const {
    color,
    blurRadius = 0,
    offsetX = 0,
    offsetY = 0,
    spreadDistance = 0,
    inset,
  } of props.boxShadow) {
    if (inset) continue;
    pen.save();
    pen.beginPath();
    pen.rect(-away, -away, 3 * away, 3 * away);
    trace(pen, box, props);
    // With the view's edge inside the big rectangle, even-odd leaves only what is outside of the
    // view.
    pen.clip('evenodd');
    pen.shadowColor = colorOf(color);
    pen.shadowBlur = blurRadius * SCALE;
    // The shape itself is drawn out of sight on the left, and only its shadow is thrown back: with
    // x at 20 and an offset of 4, it lands at 20 - away + 4 + away = 24. A canvas doesn't apply
    // the pen's scale to shadows, so offsets and blur are multiplied here.
    pen.shadowOffsetX = (offsetX + away) * SCALE;
    pen.shadowOffsetY = offsetY * SCALE;
    pen.beginPath();
    trace(pen, { ...box, x: box.x - away }, props, spreadDistance);
    pen.fill();
    pen.restore();
  }
}

const SIDES = ['Top', 'Right', 'Bottom', 'Left'];

function frame(pen: Pen, box: Box, props: Props) {
  const widths = SIDES.map((side) => Number(props[`border${side}Width`] ?? props.borderWidth ?? 0));
  const widest = Math.max(...widths);
  if (widest === 0) return;
  // One color serves for the whole frame, that of the widest side. Widths of 0, 0, 1, 0 take
  // `borderBottomColor`.
  const color = props[`border${SIDES[widths.indexOf(widest)]}Color`] ?? props.borderColor ?? BLACK;
  pen.beginPath();
  if (widths.every((width) => width === widest)) {
    pen.strokeStyle = colorOf(color);
    pen.lineWidth = widest;
    pen.setLineDash(props.borderStyle === 'dashed' ? [3 * widest, 3 * widest] : []);
    // A stroke lies half on each side of its path. Half a width further in, it stays within the
    // box.
    trace(pen, box, props, -widest / 2);
    pen.stroke();
    return;
  }
  const [top = 0, right = 0, bottom = 0, left = 0] = widths;
  const { x, y, width, height } = box;
  trace(pen, box, props);
  // The second edge is the box without its borders, and even-odd fills what is between. With only
  // a bottom border of 1, that's a strip of 1 at the bottom.
  trace(
    pen,
    { ...box, x: x + left, y: y + top, width: width - left - right, height: height - top - bottom },
    props,
  );
  pen.fillStyle = colorOf(color);
  pen.fill('evenodd');
}

/**
 * The share of a line's spare room that goes to its left; other alignments get 0. In a room of
 * 200, a centered line of 120 starts at 40.
 */
const ALIGNED: Record<string, number> = { center: 0.5, right: 1 };

function letter(pen: Pen, node: Drawn, { x, y, width, height }: Box) {
  const { props } = node;
  const padding = (side: string, axis: string) =>
    Number(props[`padding${side}`] ?? props[`padding${axis}`] ?? props.padding ?? 0);
  const [left, right] = [padding('Left', 'Horizontal'), padding('Right', 'Horizontal')];
  const [above, below] = [padding('Top', 'Vertical'), padding('Bottom', 'Vertical')];
  const room = width - left - right;
  const lines = linesOf(node, room);
  const isInMiddle = isField(node) && props.textAlignVertical !== 'top';
  // Text that is higher than its field starts at the top and not above it.
  let top = y + above + (isInMiddle ? Math.max(0, (height - above - below - heightOf(lines)) / 2) : 0);
  for (const line of lines) {
    let at = x + left + (ALIGNED[props.textAlign] ?? 0) * (room - line.width);
    const base = top + line.above;
    for (const { text, look, width } of line.pieces) {
      const {
        color,
        backgroundColor,
        textShadowColor = 0,
        textShadowRadius = 0,
        textDecorationLine,
      } = look.style;
      pen.font = look.font;
      pen.letterSpacing = `${look.letterSpacing}px`;
      pen.fillStyle = colorOf(backgroundColor ?? 0);
      pen.fillRect(at, top, width, line.above + line.below);
      pen.fillStyle = colorOf(color ?? BLACK);
      pen.shadowColor = colorOf(textShadowColor);
      pen.shadowBlur = textShadowRadius * SCALE;
      pen.fillText(text, at, base);
      // Otherwise the underline, and the background of the next piece, would cast the glow as
      // well.
      pen.shadowColor = colorOf(0);
      // Two below the baseline for an underline, five above it for a line through the text.
      if (textDecorationLine)
        pen.fillRect(at, base + (textDecorationLine === 'underline' ? 2 : -5), width, 1);
      at += width;
    }
    top = base + line.below;
  }
}

/**
 * Keeps promises, so a picture that is asked for again while it loads isn't loaded twice. A failed
 * one stays null and isn't tried again.
 */
const images = new Map<string, Promise<Image | null>>();

/** What can't be loaded stays empty, as it would on a phone. */
function imageOf(key: string, load: () => Promise<Image>) {
  let image = images.get(key);
  if (!image) {
    image = load().catch(() => null);
    images.set(key, image);
  }
  return image;
}

async function download(uri: string, headers: Record<string, string>) {
  if (uri.startsWith('data:')) return loadImage(uri);
  const answer = await fetch(uri, { headers });
  return loadImage(Buffer.from(await answer.arrayBuffer()));
}

async function placeImage(pen: Pen, { props }: Drawn, { x, y, width, height }: Box) {
  // There may be one source or a list of them, of which the first is taken.
  const [source] = [props.source ?? props.src].flat();
  const image = source?.uri && (await imageOf(source.uri, () => download(source.uri, source.headers)));
  if (!image) return;
  const fit = props.contentFit ?? props.resizeMode;
  const scales = [width / image.width, height / image.height];
  // An image of 400 by 200 in a box of 100 by 100 has scales of 0.25 and 0.5. 'contain' takes the
  // smaller and leaves 50 spare in height; anything else takes the larger, so the spare width is
  // -100, and at '50%' it starts 50 left of the box and is clipped.
  const scale = fit === 'contain' ? Math.min(...scales) : Math.max(...scales);
  const [spareWidth, spareHeight] = [width - image.width * scale, height - image.height * scale];
  const { left = '50%', top = '50%' } = props.contentPosition ?? {};
  pen.save();
  pen.beginPath();
  trace(pen, { x, y, width, height, left: 0, top: 0 }, props);
  pen.clip();
  if (props.blurRadius) pen.filter = `blur(${props.blurRadius}px)`;
  pen.drawImage(
    image,
    x + partOf(left, spareWidth),
    y + partOf(top, spareHeight),
    image.width * scale,
    image.height * scale,
  );
  pen.restore();
}

async function placeArt(pen: Pen, node: Drawn, { x, y, width, height }: Box) {
  if (width === 0 || height === 0) return;
  const svg = svgOf(node, width, height, SCALE);
  // The drawing's own text is the key, so equal art of equal size is loaded once.
  const image = await imageOf(svg, () => loadImage(Buffer.from(svg)));
  if (image) pen.drawImage(image, x, y, width, height);
}

/** Screens behind others, and a header of the phone's own, which the app never shows. */
const isHidden = ({ type, props }: Drawn) =>
  props.display === 'none' ||
  props.opacity === 0 ||
  type === 'RNSScreenStackHeaderConfig' ||
  (type === 'RNSScreen' && props.activityState === 0);

/** As one picture. Otherwise a phone fades each part by itself, and what lies behind it shines through. */
async function fadeWhole(pen: Pen, node: Drawn) {
  const { width, height } = pen.canvas;
  const sheet = createCanvas(width, height);
  const own = sheet.getContext('2d');
  // With the same size and transform as the pen, the sheet lies exactly over the picture.
  own.setTransform(pen.getTransform());
  // Opacity has to be 1 in this copy, or `paint` would come back here without end.
  await paint(own, { ...node, props: { ...node.props, opacity: 1 } });
  pen.save();
  // The sheet is already in pixels, and would be scaled a second time.
  pen.resetTransform();
  pen.globalAlpha *= node.props.opacity;
  pen.drawImage(sheet, 0, 0);
  pen.restore();
}

async function paint(pen: Pen, node: Drawn) {
  const { type, props, children } = node;
  if (isHidden(node)) return;
  if (props.needsOffscreenAlphaCompositing && props.opacity < 1) return fadeWhole(pen, node);
  const box = boxOf(node);
  pen.save();
  pen.globalAlpha *= props.opacity ?? 1;
  if (props.transform) turn(pen, box, props);
  // Before the clip below, which would cut the shadow off.
  if (props.boxShadow) shade(pen, box, props);
  if (props.backgroundColor != null) {
    pen.beginPath();
    trace(pen, box, props);
    pen.fillStyle = colorOf(props.backgroundColor);
    pen.fill();
  }
  // Texts cut off what reaches over their edge, as a glow or the tail of a letter.
  if (/hidden|scroll/.test(props.overflow) || isText(node)) {
    pen.beginPath();
    trace(pen, box, props);
    pen.clip();
  }
  if (type === 'RTCVideoView') {
    pen.fillStyle = CAMERA;
    pen.fillRect(box.x, box.y, box.width, box.height);
  }
  if (isArt(node)) await placeArt(pen, node, box);
  else if (isText(node)) letter(pen, node, box);
  else {
    if (/Image/.test(type)) await placeImage(pen, node, box);
    // The sort is stable and works on a copy: views of equal `zIndex` keep the order of the tree,
    // and the tree keeps its own.
    for (const child of children.toSorted((a, b) => (a.props.zIndex ?? 0) - (b.props.zIndex ?? 0)))
      await paint(pen, child);
  }
  // After the children, so the border lies over them.
  frame(pen, box, props);
  pen.restore();
}

/** Writes what is seen now into a file. The phone's own bars are tinted, and so is its keyboard. */
export async function takePicture(path: string) {
  const canvas = createCanvas(WIDTH * SCALE, HEIGHT * SCALE);
  const pen = canvas.getContext('2d');
  // From here on a unit is one of the layout's, not a pixel.
  pen.scale(SCALE, SCALE);
  for (const node of roots()) await paint(pen, node);
  pen.fillStyle = 'rgba(255,0,80,0.2)';
  pen.fillRect(0, 0, WIDTH, INSETS.top);
  pen.fillRect(0, HEIGHT - INSETS.bottom, WIDTH, INSETS.bottom);
  pen.fillRect(0, INSETS.top, INSETS.left, HEIGHT);
  pen.fillRect(WIDTH - INSETS.right, INSETS.top, INSETS.right, HEIGHT);
  pen.fillStyle = 'rgba(90,90,110,0.9)';
  if (fieldInUse()) pen.fillRect(KEYBOARD.x, KEYBOARD.y, KEYBOARD.width, KEYBOARD.height);
  writeFileSync(path, canvas.toBuffer('image/png'));
}
