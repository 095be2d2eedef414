export type PickerEmoji = {
  emoji: string;
  label: string;
  /** What a search looks in. */
  words: string;
};
export type PickerGroup = { id: string; label: string; emoji: PickerEmoji[] };

/** With the number that each has in the emoji table; 2 are the parts that emoji are made of. */
const GROUPS = [
  ['smileys', 'Smileys & emotion', 0],
  ['people', 'People & body', 1],
  ['nature', 'Animals & nature', 3],
  ['food', 'Food & drink', 4],
  ['travel', 'Travel & places', 5],
  ['activities', 'Activities', 6],
  ['objects', 'Objects', 7],
  ['symbols', 'Symbols', 8],
  ['flags', 'Flags', 9],
] as const;

/**
 * The table marks many emoji as such that are drawn as one anyway. Without the mark they are the same text as those
 * typed on a keyboard, so that two people's thumbs up count as one reaction.
 */
const plain = (emoji: string) => emoji.replace(/(\p{Emoji_Presentation})\uFE0F/gu, '$1');

/** Those of the last two years. Most phones draw an empty box for them. */
const TOO_NEW =
  /[\u{1F6D8}\u{1FA89}\u{1FA8A}\u{1FA8E}\u{1FA8F}\u{1FABE}\u{1FAC6}\u{1FAC8}\u{1FACD}\u{1FADC}\u{1FADF}\u{1FAE9}\u{1FAEA}\u{1FAEF}]/u;

type TableEntry = { group?: number; order?: number; unicode: string; label: string; tags?: string[] };

export function groupEmoji(table: TableEntry[]): PickerGroup[] {
  const ordered = [...table].sort((a, b) => (a.order ?? 0) - (b.order ?? 0));
  return GROUPS.map(([id, label, number]) => ({
    id,
    label,
    emoji: ordered
      .filter(({ group, unicode }) => group === number && !TOO_NEW.test(unicode))
      .map((entry) => ({
        emoji: plain(entry.unicode),
        label: entry.label,
        words: [entry.label, ...(entry.tags ?? [])].join(' ').toLowerCase(),
      })),
  }));
}

let groups: Promise<PickerGroup[]> | undefined;

/** The emoji table is large, so it is loaded when somebody first picks from it, and kept. */
export function pickerGroups(): Promise<PickerGroup[]> {
  groups ??= import('emojibase-data/en/compact.json').then(
    (table) => groupEmoji(table.default),
    (error) => {
      groups = undefined;
      throw error;
    },
  );
  return groups;
}

/** A whole word comes first, then the beginning of one: "car" is in "cardinal" and "scared", too. */
export function searchEmoji(groups: PickerGroup[], query: string, limit = 60): PickerEmoji[] {
  const wanted = query.trim().toLowerCase();
  if (!wanted) return [];
  const rank = ({ words }: PickerEmoji) =>
    [` ${words} `.includes(` ${wanted} `), ` ${words}`.includes(` ${wanted}`), true].indexOf(true);
  return groups
    .flatMap(({ emoji }) => emoji.filter(({ words }) => words.includes(wanted)))
    .sort((a, b) => rank(a) - rank(b))
    .slice(0, limit);
}
