/*
 * Turns message markup into a tree of blocks and inline nodes, flattens that tree into preview
 * text, and edits a text for the formatting buttons. Parsing first groups lines into paragraphs,
 * quotes and code blocks, then hands each paragraph or quote to an inline pass, which calls itself
 * for the inside of an emphasis. That pass moves one shared position forward, and markup that
 * doesn't close is kept as text, so no input is refused. The edits work on the raw string without
 * parsing it.
 */
import { cutText, matchAt } from './text';

export type FormatNode =
  | { t: 'text' | 'code'; text: string }
  | { t: 'link'; url: string }
  | { t: 'b' | 'i' | 's' | 'spoiler'; c: FormatNode[] };

export type FormatBlock =
  { t: 'p' | 'quote'; c: FormatNode[] } | { t: 'codeblock'; lang: string | null; code: string };

export type FormatKind = 'b' | 'i' | 's' | 'code' | 'spoiler' | 'quote' | 'codeblock';

export type FormatEdit = { text: string; start: number; end: number };

/**
 * Twice `MESSAGE_MAX`, so a message within that limit is parsed whole. What lies beyond is cut and
 * missing from the result.
 */
const PARSED_MAX = 8000;
const DEPTH_MAX = 4;
const FENCE = '```';

const EMPHASIS = [
  ['||', 'spoiler'],
  ['**', 'b'],
  ['~~', 's'],
  ['*', 'i'],
  ['_', 'i'],
] as const;

type Marker = (typeof EMPHASIS)[number][0];

const EDIT_MARKERS = { b: '**', i: '*', s: '~~', code: '`', spoiler: '||' } as const;

// One that is copied may stand between the marks of `unturned`.
const URL = /https?:\/\/[^\s<>"'`\u202A-\u202E\u2066-\u2069]+/y;

const isSpace = (char: string | undefined) => char !== undefined && /\s/.test(char);
const isWordChar = (char: string | undefined) => char !== undefined && /[\p{L}\p{N}]/u.test(char);

export const mightBeFormatted = (text: string) => /[*_~`|>]|https?:\/\//.test(text);

/**
 * Neighbouring lines of one kind are joined before the inline pass, so emphasis can span them. An
 * empty text still gives one paragraph, without nodes.
 */
export function parseFormatted(text: string): FormatBlock[] {
  const lines = cutText(text, PARSED_MAX).split('\n');
  const blocks: FormatBlock[] = [];
  let run: { t: 'p' | 'quote'; lines: string[] } | null = null;

  const closeRun = () => {
    if (run) blocks.push({ t: run.t, c: parseInline(run.lines.join('\n')) });
    run = null;
  };
  const addToRun = (t: 'p' | 'quote', line: string) => {
    if (run?.t !== t) closeRun();
    run ??= { t, lines: [] };
    run.lines.push(line);
  };

  for (let at = 0; at < lines.length; at++) {
    const line = lines[at] ?? '';
    const oneLine = /^```([^`]+)```\s*$/.exec(line);
    const fence = /^```([a-z0-9+#._-]{0,20})\s*$/i.exec(line);
    if (oneLine) {
      closeRun();
      blocks.push({ t: 'codeblock', lang: null, code: oneLine[1] ?? '' });
    } else if (fence) {
      closeRun();
      const first = at + 1;
      at = first;
      // Without a closing fence the block takes the rest of the text. Otherwise `at` stops on the
      // closing line, which the loop's own step then skips.
      while (at < lines.length && !/^```\s*$/.test(lines[at] ?? '')) at++;
      const lang = fence[1]?.toLowerCase() || null;
      blocks.push({ t: 'codeblock', lang, code: lines.slice(first, at).join('\n') });
    } else if ((line === '>' || line.startsWith('> ')) && !/[\r\u2028\u2029]/.test(line)) {
      addToRun('quote', line.slice(2));
    } else {
      addToRun('p', line);
    }
  }
  closeRun();
  return blocks;
}

export function parseInline(text: string, depth = 0): FormatNode[] {
  const nodes: FormatNode[] = [];
  const findClose = closeFinder(text);
  let plain = '';
  let at = 0;

  // The text gathered so far has to go in before the node to keep the order. Moving `at` makes the
  // loop go on behind the node; a helper that returns false must leave it alone.
  const add = (node: FormatNode, next: number) => {
    if (plain) nodes.push({ t: 'text', text: plain });
    plain = '';
    nodes.push(node);
    at = next;
  };

  const addCode = () => {
    const marker = text.startsWith('``', at) ? '``' : '`';
    const from = at + marker.length;
    const close = text.indexOf(marker, from);
    const content = text.slice(from, close);
    // Without a close the slice above means nothing, so that is tested before the content is used.
    if (close === -1 || content.includes('\n') || !content.trim()) return false;
    add({ t: 'code', text: marker === '`' ? content : content.trim() }, close + marker.length);
    return true;
  };

  const addLink = () => {
    const url = isWordChar(text[at - 1]) ? '' : trimUrl(matchAt(URL, text, at));
    if (url.length <= 'https://'.length) return false;
    add({ t: 'link', url }, at + url.length);
    return true;
  };

  const addEmphasis = () => {
    for (const [marker, t] of EMPHASIS) {
      if (!text.startsWith(marker, at)) continue;
      const from = at + marker.length;
      const next = text[from];
      if (next === undefined || isSpace(next)) continue;
      // Keeps half of a double marker from opening italics: `__init__` gives `_`, then `init` in
      // italics, then `_`.
      if (marker.length === 1 && next === marker) continue;
      if (marker === '_' && isWordChar(text[at - 1])) continue;
      const close = findClose(from, marker);
      if (close <= from) continue;
      add({ t, c: parseInline(text.slice(from, close), depth + 1) }, close + marker.length);
      return true;
    }
    return false;
  };

  while (at < text.length) {
    const char = text.charAt(at);
    if (char === '\\' && /[*_~`|\\>]/.test(text.charAt(at + 1))) {
      plain += text.charAt(at + 1);
      at += 2;
      continue;
    }
    if (char === '`' && addCode()) continue;
    if (char === 'h' && addLink()) continue;
    // Depths 0 to 3 may open an emphasis, so four can nest. Deeper markers stay text, which bounds
    // the recursion, while code and links still work.
    if (depth < DEPTH_MAX && '|*~_'.includes(char) && addEmphasis()) continue;
    plain += char;
    at++;
  }
  if (plain) nodes.push({ t: 'text', text: plain });
  return nodes;
}

/**
 * Finds where an emphasis closes, or -1. In a text full of openers each of them would be searched to
 * the end, so a position that was walked once, and so led to no close, is never walked again.
 */
function closeFinder(text: string) {
  // Kept per marker, as a position that can't close `*` may close `_`. The offsets belong to this
  // text alone, so each nested `parseInline` makes its own finder.
  const walked = new Map<Marker, Set<number>>();

  return (from: number, marker: Marker) => {
    const seen = walked.get(marker) ?? new Set<number>();
    walked.set(marker, seen);
    let at = from;
    while (at < text.length && !seen.has(at)) {
      seen.add(at);
      const next = nextInside(text, at, marker);
      // Of three stars the last two close the bold and the first stays inside: in `***a***` the
      // close is 5, not 4, which leaves `*a*` to be parsed as italics.
      if (next === null) return text.startsWith('***', at) && marker === '**' ? at + 1 : at;
      at = next;
    }
    return -1;
  };
}

/** Where the search for a closing marker goes on, or null when the emphasis closes here. */
function nextInside(text: string, at: number, marker: Marker) {
  if (text[at] === '\\') return at + 2;
  const backtick = text[at] === '`' ? text.indexOf('`', at + 1) : -1;
  if (backtick !== -1) return backtick + 1;
  if (!text.startsWith(marker, at) || isSpace(text[at - 1])) return at + 1;
  // Bold within italics is jumped over whole: in `*a**b**c*` the search goes from 2 to 7 and
  // closes at 8. Without a second `**` the star at hand closes.
  if (marker === '*' && text[at + 1] === '*' && text[at + 2] !== '*') {
    const nestedEnd = text.indexOf('**', at + 2);
    return nestedEnd === -1 ? null : nestedEnd + 2;
  }
  return marker === '_' && isWordChar(text[at + 1]) ? at + 1 : null;
}

/** Leaves out the punctuation of the sentence around an address, and a ")" that it didn't open. */
function trimUrl(url: string) {
  let unopened = url.split(')').length - url.split('(').length;
  let end = url.length;
  for (; end > 0; end--) {
    const last = url.charAt(end - 1);
    if (last === ')' && unopened > 0) unopened--;
    else if (!'.,!?;:'.includes(last)) break;
  }
  return url.slice(0, end);
}

/** The text without its markup, for previews. */
export function plainFormatted(text: string) {
  if (!mightBeFormatted(text)) return text;
  return parseFormatted(text).map(plainBlock).filter(Boolean).join('\n');
}

function plainBlock(block: FormatBlock) {
  if (block.t !== 'codeblock') return plainNodes(block.c);
  return (block.code.split('\n').find((line) => line.trim()) ?? '').trim();
}

function plainNodes(nodes: FormatNode[]): string {
  return nodes.map(plainNode).join('');
}

function plainNode(node: FormatNode) {
  switch (node.t) {
    case 'text':
    case 'code':
      return node.text;
    case 'link':
      return node.url;
    case 'spoiler':
      // A preview would otherwise give away what the spoiler hides.
      return 'Spoiler';
    default:
      return plainNodes(node.c);
  }
}

/** What a formatting button makes of a text and its selection, whose ends may come in either order. */
export function applyFormat(text: string, a: number, b: number, kind: FormatKind): FormatEdit {
  const start = Math.min(Math.max(Math.min(a, b), 0), text.length);
  // Taking `start` in as well keeps the end from lying before it: -2 and -2 become 0 and 0.
  const end = Math.min(Math.max(a, b, start), text.length);
  if (kind === 'quote') return toggleQuote(text, start, end);
  if (kind === 'codeblock') return wrapCodeBlock(text, start, end);
  return toggleMarker(text, start, end, EDIT_MARKERS[kind]);
}

/** Puts a text in place of what lies between two positions; the selection counts from its beginning. */
function replace(text: string, from: number, to: number, by: string, start: number, end: number): FormatEdit {
  return { text: text.slice(0, from) + by + text.slice(to), start: from + start, end: from + end };
}

function toggleQuote(text: string, start: number, end: number) {
  // At 0 the search would begin at -1, which `lastIndexOf` treats as 0, and a line break there
  // would wrongly count as lying before the selection.
  const from = start === 0 ? 0 : text.lastIndexOf('\n', start - 1) + 1;
  const lineEnd = text.indexOf('\n', end);
  const to = lineEnd === -1 ? text.length : lineEnd;
  const lines = text.slice(from, to).split('\n');
  // The marks come off only when every line has one. In a mixed selection each line gets another.
  const quoted = lines.every((line) => line.startsWith('> '));
  const rewritten = lines.map((line) => (quoted ? line.slice(2) : `> ${line}`)).join('\n');
  return replace(text, from, to, rewritten, 0, rewritten.length);
}

function wrapCodeBlock(text: string, start: number, end: number) {
  const before = start > 0 && text[start - 1] !== '\n' ? '\n' : '';
  const after = end < text.length && text[end] !== '\n' ? '\n' : '';
  const opening = `${before}${FENCE}\n`;
  const block = `${opening}${text.slice(start, end)}\n${FENCE}${after}`;
  // With 4 to 7 selected in `abc def` the opening has 5 characters, its line break included, so
  // the selection moves to 9 to 12.
  return replace(text, start, end, block, opening.length, opening.length + end - start);
}

function toggleMarker(text: string, start: number, end: number, marker: string) {
  const selected = text.slice(start, end);
  const size = marker.length;
  if (text.slice(0, start).endsWith(marker) && text.startsWith(marker, end)) {
    return replace(text, start - size, end + size, selected, 0, selected.length);
  }
  // The selection must be longer than its two markers, so `****` is wrapped rather than emptied.
  if (selected.length > 2 * size && selected.startsWith(marker) && selected.endsWith(marker)) {
    const inner = selected.slice(size, -size);
    return replace(text, start, end, inner, 0, inner.length);
  }
  return replace(text, start, end, marker + selected + marker, size, size + selected.length);
}
