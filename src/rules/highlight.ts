import { CODE_LANGUAGES, type CodeFamily, INI_KEYWORDS, INI_LITERALS, LANGUAGES } from './codeLanguages';
import { matchAt } from './text';

export type CodeKind = 'plain' | 'kw' | 'lit' | 'fn' | 'str' | 'num' | 'com' | 'punc' | 'key' | 'tag';

/** The tokens of a code block spell it exactly, in order. */
export type CodeToken = { k: CodeKind; text: string };

/** Longer code isn't coloured, so that one message can't hold up a list. */
const HIGHLIGHTED_MAX = 20_000;

export function codeLanguage(language: string | null | undefined, code: string): CodeFamily | null {
  if (language) return CODE_LANGUAGES.get(language.toLowerCase()) ?? null;
  return isJsonRecord(code.trim()) ? 'json' : null;
}

function isJsonRecord(text: string) {
  const ends = text.slice(0, 1) + text.slice(-1);
  if (ends !== '{}' && ends !== '[]') return false;
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

export function highlightCode(code: string, family: CodeFamily | null): CodeToken[] {
  if (!family || code.length > HIGHLIGHTED_MAX) return [{ k: 'plain', text: code }];
  if (family === 'html') return highlightHtml(code);
  return joinTokens(family === 'ini' ? code.split('\n').flatMap(iniLine) : codeTokens(code, family));
}

/** Neighbours of one kind become one token; empty ones are dropped. */
function joinTokens(tokens: CodeToken[]) {
  const joined: CodeToken[] = [];
  for (const { k, text } of tokens) {
    const last = joined[joined.length - 1];
    if (last?.k === k) last.text += text;
    else if (text) joined.push({ k, text });
  }
  return joined;
}

function codeTokens(code: string, family: PlainFamily) {
  const tokens: CodeToken[] = [];
  const lastBrace = code.lastIndexOf('}');
  let at = 0;
  while (at < code.length) {
    const before = tokens[tokens.length - 1];
    const isLineStart = !before || before.text === '\n';
    const key = family === 'yaml' && isLineStart ? yamlKey(code.slice(at, lineEnd(code, at))) : null;
    const found = key ?? [tokenAt(code, at, family, lastBrace)];
    tokens.push(...found);
    for (const { text } of found) at += text.length;
  }
  return tokens;
}

function tokenAt(code: string, at: number, family: PlainFamily, lastBrace: number): CodeToken {
  const [k, end] = kindAt(code, at, family, lastBrace);
  return { k, text: code.slice(at, end) };
}

/** The kind of the token at a place, and where it ends. */
function kindAt(code: string, at: number, family: PlainFamily, lastBrace: number): [CodeKind, number] {
  const { comment, block, keywords, literals } = LANGUAGES[family];
  const char = code.charAt(at);
  const isInWord = /[\w$]/.test(code.charAt(at - 1));

  if (char === '\n') return ['plain', at + 1];
  if (block && code.startsWith(block[0], at)) return ['com', endOf(code, block[1], at + block[0].length)];
  if (code.startsWith(comment, at) && !(family === 'sh' && isInWord)) return ['com', lineEnd(code, at)];
  if (family === 'lua' && code.startsWith('[[', at)) return ['str', endOf(code, ']]', at + 2)];
  if (char === '"' || char === "'" || (char === '`' && family === 'js')) {
    const end = stringEnd(code, at);
    return [family === 'json' && matchAt(COLON, code, end) ? 'key' : 'str', end];
  }
  if (/\d/.test(char) && !isInWord) return ['num', at + matchAt(NUMBER, code, at).length];
  if (family === 'sh' && char === '$') {
    const isBraced = code[at + 1] === '{';
    const name = isBraced && lastBrace < at ? '' : matchAt(isBraced ? BRACED : VARIABLE, code, at);
    if (name) return ['key', at + name.length];
  }
  const word = matchAt(WORD, code, at);
  if (!word) return [PUNCTUATION.includes(char) ? 'punc' : 'plain', at + 1];
  const end = at + word.length;
  const name = family === 'sql' ? word.toLowerCase() : word;
  if (literals.has(name)) return ['lit', end];
  if (keywords.has(name)) return ['kw', end];
  if (code[end] === '(') return ['fn', end];
  const isProperty = family === 'css' && matchAt(COLON, code, end) && !matchAt(PSEUDO_CLASS, code, end);
  return [isProperty ? 'key' : 'plain', end];
}

type PlainFamily = Exclude<CodeFamily, 'ini' | 'html'>;

const NUMBER = /0x[\da-fA-F]+|\d[\d_]*(?:\.\d+)?(?:[eE][+-]?\d+)?/y;
const WORD = /[A-Za-z_$][\w$]*/y;
const BRACED = /\$\{[^}]*\}/y;
const VARIABLE = /\$[\w@#?*!-]+/y;
const COLON = /\s*:/y;
const PSEUDO_CLASS = /\s*:\s*[a-z-]+\s*\{/y;
const PUNCTUATION = '{}()[];,.=<>+-*/%!&^~?:|';

function lineEnd(code: string, at: number) {
  const end = code.indexOf('\n', at);
  return end === -1 ? code.length : end;
}

function endOf(code: string, closer: string, from: number) {
  const at = code.indexOf(closer, from);
  return at === -1 ? code.length : at + closer.length;
}

/** A line's end closes a string that isn't a template, and belongs to it. */
function stringEnd(code: string, start: number) {
  const quote = code[start];
  for (let at = start + 1; at < code.length; at++) {
    if (code[at] === '\\') at++;
    else if (code[at] === quote || (code[at] === '\n' && quote !== '`')) return at + 1;
  }
  return code.length;
}

/** The key that a line of yaml begins with, cut by hand: one pattern for it all takes seconds on spaces. */
function yamlKey(line: string): CodeToken[] | null {
  const colon = line.indexOf(':');
  if (colon === -1 || !/^(?:\s|$)/.test(line.slice(colon + 1))) return null;
  const start = line.slice(0, colon);
  const indent = /^\s*(?:-\s+)?/.exec(start)?.[0] ?? '';
  const key = start.slice(indent.length).trimEnd();
  if (!/^[\w"'./ -]+$/.test(key)) return null;
  return [
    { k: 'plain', text: indent },
    { k: 'key', text: key },
    { k: 'punc', text: line.slice(indent.length + key.length, colon + 1) },
  ];
}

function iniLine(line: string, index: number): CodeToken[] {
  const rest = line.trimStart();
  const indent = (index ? '\n' : '') + line.slice(0, line.length - rest.length);
  return [{ k: 'plain', text: indent }, ...iniTokens(rest)];
}

function iniTokens(line: string): CodeToken[] {
  if (/^(?:[;#]|\/\/)/.test(line)) return [{ k: 'com', text: line }];
  if (/^\[[^\]]*\]\s*$/.test(line)) return [{ k: 'tag', text: line }];
  const key = /^[\w.-]+/.exec(line)?.[0] ?? '';
  const separator = /^(?:\s*[=:]\s*|\s+)/.exec(line.slice(key.length))?.[0] ?? '';
  const value = line.slice(key.length + separator.length);
  if (!key || !separator || /[\r\u2028\u2029]/.test(value)) return [{ k: 'plain', text: line }];
  const isKeyword = INI_KEYWORDS.has(key) || /^sv_\w+$/.test(key);
  return [{ k: isKeyword ? 'kw' : 'key', text: key }, { k: 'punc', text: separator }, ...iniValue(value)];
}

function iniValue(value: string): CodeToken[] {
  const trimmed = value.trim();
  if (/^(?:".*"|'.*')$/.test(trimmed)) return [{ k: 'str', text: value }];
  if (/^-?\d+(?:\.\d+)?$/.test(trimmed)) return [{ k: 'num', text: value }];
  if (INI_LITERALS.has(trimmed.toLowerCase())) return [{ k: 'lit', text: value }];
  const word = /^\S+\s+/.exec(value)?.[0] ?? '';
  const isNamed = word && /^".*"$/.test(value.slice(word.length).trim());
  if (!isNamed) return [{ k: 'plain', text: value }];
  return [
    { k: 'plain', text: word },
    { k: 'str', text: value.slice(word.length) },
  ];
}

const TAG_START = /<\/?[A-Za-z][\w:-]*/y;
const TAG_END = /\/?>/y;
const QUOTED = /"[^"]*"|'[^']*'/y;
const NAME = /[\w:-]+/y;

function highlightHtml(code: string) {
  const tokens: CodeToken[] = [];
  const lastCommentEnd = code.lastIndexOf('-->');
  let at = 0;
  let plainFrom = 0;
  let isInTag = false;

  const add = (k: CodeKind, length: number) => {
    if (at > plainFrom) tokens.push({ k: 'plain', text: code.slice(plainFrom, at) });
    if (length) tokens.push({ k, text: code.slice(at, at + length) });
    at += length;
    plainFrom = at;
  };

  while (at < code.length) {
    if (code.startsWith('<!--', at) && lastCommentEnd >= at + 4) {
      add('com', endOf(code, '-->', at + 4) - at);
      continue;
    }
    const tag = matchAt(TAG_START, code, at) || matchAt(TAG_END, code, at);
    const quoted = matchAt(QUOTED, code, at);
    const name = matchAt(NAME, code, at);
    if (tag) {
      isInTag = tag.startsWith('<');
      add('tag', tag.length);
    } else if (quoted) {
      add(isInTag ? 'str' : 'plain', quoted.length);
    } else if (name && code[at + name.length] === '=') {
      add(isInTag ? 'key' : 'plain', name.length);
    } else {
      at += name.length || 1;
    }
  }
  add('plain', 0);
  return tokens;
}
