import { readFileSync } from 'node:fs';
import { createCanvas, GlobalFonts } from '@napi-rs/canvas';
import app from '../../app.json';
import { TEXT_SCALE } from './device';
import { type Drawn, isField, type Props } from './tree';

/** Texts as Android sets them: the lines that they fall into, and how large these are. */

type Look = {
  font: string;
  /** How far letters reach above and below what they stand on, and what a line of them takes at a text's edges. */
  above: number;
  below: number;
  top: number;
  bottom: number;
  lineHeight: number | undefined;
  letterSpacing: number;
  style: Props;
};
type Piece = { text: string; look: Look; width: number };
export type Line = { pieces: Piece[]; width: number; above: number; below: number };

type Registered = [
  string,
  { android: { fonts: { fontFamily: string; fontDefinitions: { path: string }[] }[] } },
];

/** The highest and lowest of a font's letters, as parts of its size. */
const edges = new Map<string, [number, number]>();

function register(family: string, path: string) {
  const file = readFileSync(path);
  GlobalFonts.register(file, family);
  const head = file.readUInt32BE(file.indexOf('head', 12, 'latin1') + 8);
  const size = file.readUInt16BE(head + 18);
  edges.set(family, [file.readInt16BE(head + 42) / size, -file.readInt16BE(head + 38) / size]);
}

for (const plugin of app.expo.plugins)
  if (plugin[0] === 'expo-font')
    for (const { fontFamily, fontDefinitions } of (plugin as unknown as Registered)[1].android.fonts)
      for (const { path } of fontDefinitions) register(fontFamily, `node_modules/${path}`);

/** Stands for the phone's own letters, which only phones have. */
const OTHER = 'DMSans_400Regular';
const pen = createCanvas(1, 1).getContext('2d');
/** What a part of a text has from the text around it. */
const INHERITED =
  /^(color|font|letterSpacing|lineHeight|textTransform|textDecoration|textShadow|allowFontScaling|maxFontSizeMultiplier)/;
const inherited = (props: Props): Props =>
  Object.fromEntries(Object.entries(props).filter(([name]) => INHERITED.test(name)));

function lookOf(props: Props): Look {
  const { fontFamily, fontStyle = '', fontWeight = '', letterSpacing = 0, lineHeight } = props;
  const most = props.maxFontSizeMultiplier || Infinity;
  const scale = props.allowFontScaling === false ? 1 : Math.min(TEXT_SCALE, most);
  const size = (props.fontSize ?? 14) * scale;
  const family = edges.has(fontFamily) ? fontFamily : fontFamily === 'monospace' ? 'DejaVu Sans Mono' : OTHER;
  const font = `${fontStyle} ${fontWeight} ${size}px "${family}", "Noto Color Emoji"`.trim();
  pen.font = font;
  const { fontBoundingBoxAscent: above, fontBoundingBoxDescent: below } = pen.measureText('');
  const [top, bottom] = edges.get(family) ?? [above / size, below / size];
  return {
    font,
    above,
    below,
    top: top * size,
    bottom: bottom * size,
    lineHeight: lineHeight && lineHeight * scale,
    letterSpacing: letterSpacing * scale,
    style: props,
  };
}

const widths = new Map<string, number>();

function widthOf(text: string, { font, letterSpacing }: Look) {
  const key = font + text;
  let width = widths.get(key);
  if (width === undefined) {
    pen.font = font;
    width = pen.measureText(text).width;
    widths.set(key, width);
  }
  return width + letterSpacing * text.length;
}

const TRANSFORMS: Record<string, (text: string) => string> = {
  uppercase: (text) => text.toUpperCase(),
  lowercase: (text) => text.toLowerCase(),
  capitalize: (text) => text.replace(/(^|\s)\S/g, (letter) => letter.toUpperCase()),
};

type Run = { text: string; look: Look };

function runsOf(node: Drawn, props = inherited(node.props)): Run[] {
  const look = lookOf(props);
  return node.children.flatMap((child) => {
    const { text, backgroundColor = props.backgroundColor } = child.props;
    if (child.type !== 'RCTRawText')
      return runsOf(child, { ...props, ...inherited(child.props), backgroundColor });
    return [{ text: TRANSFORMS[props.textTransform]?.(text) ?? String(text), look }];
  });
}

/** What is written in a field, or what stands there before. */
function fieldRuns({ props }: Drawn): Run[] {
  const { text, placeholder, color, placeholderTextColor } = props;
  const look = lookOf({ ...inherited(props), color: text ? color : placeholderTextColor });
  const written = props.secureTextEntry ? '•'.repeat(text?.length) : text;
  return [{ text: written || placeholder || ' ', look }];
}

const letters = new Intl.Segmenter('en', { granularity: 'grapheme' });
const lettersOf = (text: string) => Array.from(letters.segment(text), ({ segment }) => segment);

const measured = ({ text, look }: Run): Piece => ({ text, look, width: widthOf(text, look) });
const widthOfAll = (pieces: Piece[]) => pieces.reduce((sum, { width }) => sum + width, 0);

/** What stays together: a word can have several looks. A new line and the space between words stand for themselves. */
function wordsOf(runs: Run[]) {
  const words: Piece[][] = [];
  let isOpen = false;
  for (const { text, look } of runs)
    for (const part of text.split(/(\n|[ \t]+|(?<=[-–—]))/).filter(Boolean)) {
      const piece = measured({ text: part, look });
      const isWord = part.trim() !== '';
      if (isWord && isOpen) words.at(-1)?.push(piece);
      else words.push([piece]);
      isOpen = isWord && !/[-–—]$/.test(part);
    }
  return words;
}

const newLine = (): Line => ({ pieces: [], width: 0, above: 0, below: 0 });

function breakUp(runs: Run[], room: number) {
  let line = newLine();
  const lines = [line];
  const next = () => {
    line = newLine();
    lines.push(line);
  };
  const put = (piece: Piece) => {
    const last = line.pieces.at(-1);
    if (last?.look === piece.look) {
      last.text += piece.text;
      last.width += piece.width;
    } else line.pieces.push({ ...piece });
    line.width += piece.width;
  };
  for (const word of wordsOf(runs)) {
    const width = widthOfAll(word);
    if (word[0]?.text === '\n') next();
    else if (!word[0]?.text.trim() || line.width + width <= room) word.forEach(put);
    else {
      if (line.width > 0) next();
      const parts =
        width <= room
          ? word
          : word.flatMap(({ text, look }) => lettersOf(text).map((text) => measured({ text, look })));
      for (const part of parts) {
        if (line.width > 0 && line.width + part.width > room) next();
        put(part);
      }
    }
  }
  return lines;
}

/** Ends a line with "…", after as much of what would follow as there is room for. */
function cutOff(line: Line, next: Line | undefined, room: number) {
  const last = line.pieces.at(-1);
  if (!last) return;
  const others = line.width - last.width;
  const all = lettersOf(last.text + (next?.pieces[0]?.text ?? ''));
  const cut = () => `${all.join('').trimEnd()}…`;
  while (all.length > 0 && others + widthOf(cut(), last.look) > room) all.pop();
  Object.assign(last, measured({ text: cut(), look: last.look }));
  line.width = others + last.width;
}

/** With "…" in place of as much of its middle as there is no room for. */
function withoutMiddle({ text, look }: Run, room: number): Run {
  const all = lettersOf(text);
  let shown = text;
  while (all.length > 0 && widthOf(shown, look) > room) {
    all.splice(all.length / 2, 1);
    shown = all.toSpliced(all.length / 2, 0, '…').join('');
  }
  return { text: shown, look };
}

/** `most`: how many lines are shown. */
function linesIn(runs: Run[], room: number, most: number): Line[] {
  const lines = breakUp(runs, room + 0.01);
  if (most > 0 && lines.length > most) {
    const [next] = lines.splice(most);
    const last = lines.at(-1);
    if (last) cutOff(last, next, room);
  }
  for (const [at, line] of lines.entries()) {
    const looks =
      line.pieces.length > 0 ? line.pieces.map(({ look }) => look) : runs.slice(-1).map(({ look }) => look);
    for (const { above, below, top, bottom, lineHeight } of looks) {
      const leading = lineHeight === undefined ? 0 : lineHeight - above - below;
      const isFree = lineHeight === undefined;
      line.above = Math.max(line.above, isFree && at === 0 ? top : above + leading / 2);
      line.below = Math.max(line.below, isFree && at === lines.length - 1 ? bottom : below + leading / 2);
    }
  }
  return lines;
}

export const heightOf = (lines: Line[]) => lines.reduce((sum, { above, below }) => sum + above + below, 0);

/** The lines of a text or a field in `room` points of width. */
export function linesOf(node: Drawn, room: number) {
  const { multiline, numberOfLines = 0, ellipsizeMode } = node.props;
  if (isField(node)) return linesIn(fieldRuns(node), multiline ? room : Infinity, 0);
  const runs = runsOf(node);
  const shown = ellipsizeMode === 'middle' ? runs.map((run) => withoutMiddle(run, room)) : runs;
  return linesIn(shown, room, numberOfLines);
}

/** Lines that don't fit take all the room that there is, as long as the longest is. */
export function measureText(node: Drawn, room: number) {
  const whole = Math.max(...linesOf(node, Infinity).map(({ width }) => width));
  return { width: Math.min(Math.ceil(whole * 3) / 3, room), height: heightOf(linesOf(node, room)) };
}
