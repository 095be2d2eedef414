/*
 * Holds the word lists and marks for colouring code blocks. The name on a fence leads through
 * CODE_LANGUAGES to a family, and the family is the key into LANGUAGES, which gives the comment
 * marks, keywords and literals. `ini` and `html` have no entry there; `ini` has separate word sets
 * instead, and since its keywords extend those of `sh`, LANGUAGES has to be defined first. The
 * tables are built once, when the module loads.
 */
import { wordsOf } from './text';

/**
 * A family added here doesn't compile until FENCE_NAMES has names for it and, unless it is
 * excluded like `ini` and `html`, LANGUAGES has an entry.
 */
export type CodeFamily =
  'lua' | 'js' | 'json' | 'yaml' | 'java' | 'ini' | 'sh' | 'py' | 'sql' | 'css' | 'html';

type Language = {
  comment: string;
  /**
   * Left out by json, yaml, sh and py, so a reader has to allow for a family without a block
   * comment.
   */
  block?: readonly [start: string, end: string];
  keywords: ReadonlySet<string>;
  literals: ReadonlySet<string>;
};

/**
 * Called without an argument for the sets that json, yaml and css leave blank.
 */
const words = (text = '') => new Set(wordsOf(text));

/**
 * Lookups are exact and these names are lower case, so `TS` finds nothing unless the caller lowers
 * it first. A name listed under two families would go to the later one, because a Map keeps the
 * last value for a key.
 */
const FENCE_NAMES: Record<CodeFamily, string> = {
  lua: 'lua',
  js: 'js javascript jsx ts typescript tsx',
  json: 'json',
  yaml: 'yaml yml',
  java: 'java kotlin kt cs csharp c cpp c++ go rust rs',
  ini: 'cfg ini toml conf properties',
  sh: 'sh bash shell zsh ps1 powershell bat cmd',
  py: 'py python',
  sql: 'sql',
  css: 'css scss',
  html: 'html xml svg',
};

/** The family that colours a code block, by the name on its fence. */
export const CODE_LANGUAGES: ReadonlyMap<string, CodeFamily> = new Map(
  (Object.keys(FENCE_NAMES) as CodeFamily[]).flatMap((family) =>
    [...words(FENCE_NAMES[family])].map((name) => [name, family] as const),
  ),
);

/**
 * The `java` family covers several languages at once, so `fun`, `func` and `fn` are keywords in
 * all of them. The sets are case-sensitive: py has `True` and not `true`, and sql lists lower
 * case, so `SELECT` matches only after it has been lowered.
 */
export const LANGUAGES: Record<Exclude<CodeFamily, 'ini' | 'html'>, Language> = {
  lua: {
    comment: '--',
    block: ['--[[', ']]'],
    keywords: words(
      'and break do else elseif end for function goto if in local not or repeat return then until while',
    ),
    literals: words('nil true false'),
  },
  js: {
    comment: '//',
    block: ['/*', '*/'],
    keywords: words(`
      async await break case catch class const continue debugger default delete do else export extends
      finally for from function if import in instanceof interface let new of return static super
      switch this throw try type typeof var void while with yield enum implements private protected
      public readonly as`),
    literals: words('true false null undefined NaN Infinity'),
  },
  json: {
    comment: '//',
    keywords: words(),
    literals: words('true false null'),
  },
  yaml: {
    comment: '#',
    keywords: words(),
    literals: words('true false null yes no on off'),
  },
  java: {
    comment: '//',
    block: ['/*', '*/'],
    keywords: words(`
      abstract assert break case catch class const continue default do else enum extends final finally
      for goto if implements import instanceof interface native new package private protected public
      return static super switch synchronized this throw throws try void volatile while fun val var
      when object namespace using struct fn let mut impl pub use mod match func go chan select defer
      typedef include define auto int long short char float double bool boolean string String byte
      unsigned signed sizeof`),
    literals: words('true false null nil None nullptr'),
  },
  sh: {
    comment: '#',
    keywords: words(`
      if then else elif fi for while do done case esac in function return export local set echo cd
      exit source sudo ensure start stop restart`),
    literals: words('true false'),
  },
  py: {
    comment: '#',
    keywords: words(`
      and as assert async await break class continue def del elif else except finally for from global
      if import in is lambda nonlocal not or pass raise return try while with yield`),
    literals: words('True False None'),
  },
  sql: {
    comment: '--',
    block: ['/*', '*/'],
    keywords: words(`
      select from where insert into values update set delete create table alter drop index join left
      right inner outer on group by order having limit offset and or not null as distinct union all
      primary key foreign references default`),
    literals: words('true false null'),
  },
  css: {
    comment: '//',
    block: ['/*', '*/'],
    keywords: words(),
    literals: words(),
  },
};

/** Of server settings files, which hold commands as well as values. */
export const INI_KEYWORDS: ReadonlySet<string> = new Set([
  ...LANGUAGES.sh.keywords,
  ...words('setr sets exec add_ace add_principal'),
]);
/**
 * The literals of yaml without `null`.
 */
export const INI_LITERALS: ReadonlySet<string> = words('true false yes no on off');
