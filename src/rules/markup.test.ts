/*
 * Checks the parser of message markup, the plain text for previews and the edits behind the
 * formatting buttons. Parsed trees are folded into short strings first, so that a row can set its
 * input beside a readable result.
 */
import { workOf } from '../../test/work';
import {
  applyFormat,
  type FormatKind,
  type FormatNode,
  parseFormatted,
  parseInline,
  plainFormatted,
} from './markup';

/** Nodes as a short text: b[..] for a child list, `..` for code, <..> for a link. */
const show = (nodes: FormatNode[]): string =>
  nodes
    .map((node) => {
      if ('text' in node) return node.t === 'code' ? `\`${node.text}\`` : node.text;
      if (node.t === 'link') return `<${node.url}>`;
      return `${node.t}[${show(node.c)}]`;
    })
    .join('');

const blocks = (text: string) =>
  parseFormatted(text).map((block) =>
    block.t === 'codeblock' ? [block.lang, block.code] : `${block.t}: ${show(block.c)}`,
  );

// Only bare backticks close a fence, so the second fence with `js` stays code. With an `x` behind
// it, the one-line form is no block: the inline pass takes two backticks as the marker, and the
// third begins the code.
test.each([
  ['', ['p: ']],
  ['a\n\nb', ['p: a\n\nb']],
  ['>nospace', ['p: >nospace']],
  ['> a\n>\n> b\nc', ['quote: a\n\nb', 'p: c']],
  ['> a\n\n> b', ['quote: a', 'p: ', 'quote: b']],
  ['> a\r', ['p: > a\r']],
  ['x\n```YML \na: 1\n```js\n```\ny', ['p: x', ['yml', 'a: 1\n```js'], 'p: y']],
  ['```\n*a*\nb', [[null, '*a*\nb']]],
  ['a\n```', ['p: a', [null, '']]],
  ['```one```', [[null, 'one']]],
  ['```one```  x', ['p: ``one``  x']],
])('blocks of %j', (text, expected) => {
  expect(blocks(text)).toEqual(expected);
});

test('a fence whose language is too long or stands apart opens no code block', () => {
  // A language may have up to 20 characters, so 21 are too many.
  for (const line of [`\`\`\`${'a'.repeat(21)}`, '``` js']) {
    expect(parseFormatted(line)).toEqual([{ t: 'p', c: [{ t: 'text', text: line }] }]);
  }
});

// In `*a **b** c*` the first star of the pair follows a space and can't close, so the second does.
// In the row with five nested markers the innermost `**` stays text, as only four may nest.
test.each([
  ['**bold**', 'b[bold]'],
  ['***a***', 'b[i[a]]'],
  ['*a**b**c*', 'i[ab[b]c]'],
  ['*a **b** c*', 'i[a *]b** c*'],
  ['snake_case_name', 'snake_case_name'],
  ['_a_b_', 'i[a_b]'],
  ['__init__', '_i[init]_'],
  ['2*3*4', '2i[3]4'],
  ['a * b *', 'a * b *'],
  ['||a||b||', 'spoiler[a]b||'],
  ['||||', '||||'],
  ['*_~~||**a**||~~_*', 'i[i[s[spoiler[**a**]]]]'],
  ['\\*a* \\a', '*a* \\a'],
  ['*a\\* b*', 'i[a* b]'],
  ['*a `*` b*', 'i[a `*` b]'],
  ['`a\nb`', '`a\nb`'],
  ['``  a  `` ` a `', '`a` ` a `'],
  ['see https://h/a_(b)).', 'see <https://h/a_(b)>).'],
  ['xhttps://h/a Https://h/a http://a.', 'xhttps://h/a Https://h/a http://a.'],
  ['https://a', '<https://a>'],
  ['\u2068https://a/b\u2069', '\u2068<https://a/b>\u2069'],
  ['https://h/**y**', '<https://h/**y**>'],
  ['**https://h/a**', 'b[<https://h/a>]'],
])('inline %j', (text, expected) => {
  expect(blocks(text)).toEqual([`p: ${expected}`]);
});

test('a text made to be slow takes no longer than its length asks for', () => {
  // Repeated, these give tens of thousands of openers, many without a close, which is where
  // searching to the end from each would grow with the square of the length.
  const pieces = ['*a ', '_a ', '|| a||b ', '**a* ', '~~a`', '``a ', '\\*a', 'http://a)', '*a**b '];
  const work = workOf(() => {
    for (const piece of pieces) parseInline(piece.repeat(30_000));
    parseInline(`https://a${')'.repeat(200_000)}`);
  });
  expect(work).toBeLessThan(3000);
});

// The 9000 letters come back whole, because a text without markup skips the parser and its cut at
// 8000.
test.each([
  ['**hi** ||secret||', 'hi Spoiler'],
  ['> quoted *text*\nnext', 'quoted text\nnext'],
  ['```\n\n  code  \nmore\n```', 'code'],
  ['> a\n\n> b', 'a\nb'],
  ['x'.repeat(9000), 'x'.repeat(9000)],
])('plain text of %j', (text, expected) => {
  expect(plainFormatted(text)).toBe(expected);
});

/** The selection stands between « and ». */
test.each<[FormatKind, string, string]>([
  ['b', '«hello» world', '**«hello»** world'],
  ['b', '**«hello»** world', '«hello» world'],
  ['b', '«**hello**» world', '«hello» world'],
  ['i', '**«a»**', '*«a»*'],
  ['code', 'a«»b', 'a`«»`b'],
  ['quote', 'one\nt«w»o\nthree', 'one\n«> two»\nthree'],
  ['quote', '«> one\n> t»wo', '«one\ntwo»'],
  ['quote', '«\na»bc', '«> \n> abc»'],
  ['codeblock', 'abc «def»', 'abc \n```\n«def»\n```'],
  ['codeblock', '«abc» def', '```\n«abc»\n```\n def'],
])('%s on %j', (kind, before, after) => {
  const text = before.replace(/[«»]/g, '');
  // The « shifts what follows by one, so 1 is taken off: in `«hello» world` the signs stand at 0
  // and 6, and the selection is 0 to 5.
  const [start, end] = [before.indexOf('«'), before.indexOf('»') - 1];
  // Both orders of the ends must give the same edit.
  for (const edit of [applyFormat(text, start, end, kind), applyFormat(text, end, start, kind)]) {
    const shown = `${edit.text.slice(0, edit.start)}«${edit.text.slice(edit.start, edit.end)}»${edit.text.slice(edit.end)}`;
    expect(shown).toBe(after);
  }
});
