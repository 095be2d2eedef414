import { workOf } from '../../test/work';
import type { CodeFamily } from './codeLanguages';
import { codeLanguage, highlightCode } from './highlight';

test('the family comes from the fence, or from code that is JSON', () => {
  expect(['YML', 'Kt', 'text', 'constructor'].map((name) => codeLanguage(name, '{}'))).toEqual([
    'yaml',
    'java',
    null,
    null,
  ]);
  expect([' [1, 2] ', '{}', '{a:1}', '1', ''].map((code) => codeLanguage(null, code))).toEqual([
    'json',
    'json',
    null,
    null,
    null,
  ]);
});

/** Tokens as "kind:text", between bars. */
test.each<[CodeFamily, string, string]>([
  [
    'js',
    "const x = foo(1, 'a') // hi",
    "kw:const|plain: x |punc:=|plain: |fn:foo|punc:(|num:1|punc:,|plain: |str:'a'|punc:)|plain: |com:// hi",
  ],
  ['js', '`a\n$` "b\nreturn', 'str:`a\n$`|plain: |str:"b\n|kw:return'],
  ['js', "'a\\'\\\nb' /* x", "str:'a\\'\\\nb'|plain: |com:/* x"],
  [
    'sql',
    'SELECT * FROM t WHERE x IS NULL -- c',
    'kw:SELECT|plain: |punc:*|plain: |kw:FROM|plain: t |kw:WHERE|plain: x IS |lit:NULL|plain: |com:-- c',
  ],
  [
    'json',
    '{"a" : 1, "b": [true, null]}',
    'punc:{|key:"a"|plain: |punc::|plain: |num:1|punc:,|plain: |key:"b"|punc::|plain: |punc:[|lit:true|punc:,|plain: |lit:null|punc:]}',
  ],
  ['yaml', '- name: x', 'plain:- |key:name|punc::|plain: x'],
  [
    'yaml',
    'a b : ~\n  on: yes\nkey:value',
    'key:a b|punc: :|plain: |punc:~|plain:\n  |key:on|punc::|plain: |lit:yes|plain:\nkey|punc::|plain:value',
  ],
  ['yaml', 'x "a\nb: 1', 'plain:x |str:"a\n|plain:b|punc::|plain: |num:1'],
  [
    'ini',
    '[server]\n; note\nflag = Yes',
    'tag:[server]|plain:\n|com:; note|plain:\n|key:flag|punc: = |lit:Yes',
  ],
  ['ini', 'set sv_hostname "My server"', 'kw:set|punc: |plain:sv_hostname |str:"My server"'],
  ['ini', "port = 30120\nsv_x 'a'", "key:port|punc: = |num:30120|plain:\n|kw:sv_x|punc: |str:'a'"],
  ['ini', '  a = 1\r\nalone', 'plain:  a = 1\r\nalone'],
  ['sh', `echo $HOME \${USER} # c`, `kw:echo|plain: |key:$HOME|plain: |key:\${USER}|plain: |com:# c`],
  ['sh', 'a#b', 'plain:a#b'],
  [
    'css',
    'a:hover { color: red; }',
    'plain:a|punc::|plain:hover |punc:{|plain: |key:color|punc::|plain: red|punc:;|plain: |punc:}',
  ],
  ['lua', '[[long]] --[[ block ]] -- x', 'str:[[long]]|plain: |com:--[[ block ]]|plain: |com:-- x'],
  ['java', '0x1F 1_000.5e3 0xZ', 'num:0x1F|plain: |num:1_000.5e3|plain: |num:0|plain:xZ'],
  ['html', '<a href="x">t</a>', 'tag:<a|plain: |key:href|plain:=|str:"x"|tag:>|plain:t|tag:</a|tag:>'],
  ['html', 'say "hi" <!-- a\n--> <!-- b', 'plain:say |plain:"hi"|plain: |com:<!-- a\n-->|plain: <!-- b'],
  ['html', '', ''],
])('%s: %j', (family, code, expected) => {
  const tokens = highlightCode(code, family);
  expect(tokens.map(({ k, text }) => `${k}:${text}`).join('|')).toBe(expected);
});

test('long code, and code of no known family, stays plain', () => {
  const long = 'if '.repeat(7000);
  expect(highlightCode(long, 'js')).toEqual([{ k: 'plain', text: long }]);
  expect(highlightCode('', null)).toEqual([{ k: 'plain', text: '' }]);
});

test('code made to be slow is coloured at once, and every token spells it', () => {
  const families: CodeFamily[] = [
    'lua',
    'js',
    'json',
    'yaml',
    'java',
    'ini',
    'sh',
    'py',
    'sql',
    'css',
    'html',
  ];
  const pieces = [' ', 'a', '- ', '${', '"', "'\\", '<!--', 'a:', 'a ', 'a\t\r', '[', '/*', '\n', '1_', '-'];
  const work = workOf(() => {
    for (const family of families) {
      for (const piece of pieces) {
        const code = `x${piece.repeat(19_998 / piece.length)}!`;
        const tokens = highlightCode(code, family);
        if (tokens.map(({ text }) => text).join('') !== code)
          throw new Error(`${family} lost some of ${piece}`);
      }
    }
  });
  expect(work).toBeLessThan(5000);
});
