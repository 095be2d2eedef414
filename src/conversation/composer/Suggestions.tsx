/*
 * Finds the mentions or slash commands that fit what is being typed and shows them as a list to
 * choose from. `suggestMentions` and `suggestCommands` both reduce their finds to a `Suggested`:
 * rows, and the range of text that they replace. `useSuggestions` takes such a result, keeps which
 * row is chosen and whether the list was closed, and returns the field's key handling along with
 * the list. Taking a row, by key or by press, hands its text and range to `onTake`.
 */
import { type ReactNode, useId, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { SlashCommand } from '@/core/constellationRecords';
import type { Person } from '@/core/records';
import type { MentionGroups } from '@/core/roles';
import { keepFocus } from '@/platform/buttons';
import { choiceKeys, hasChoiceKeys, scrollTo } from '@/platform/fields';
import { groupMentionSuggestions, mentionQuery, mentionSuggestions } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { useKeyCommand } from '@/ui/keyCommands';
import { useTheme } from '@/ui/theme';

type Suggestion = {
  key: string;
  label: string;
  text: string;
  /** Everybody who is addressed hears of it: nobody takes such a one by the way. */
  isForMany?: boolean;
  look: ReactNode;
};

/** What is chosen takes the place of the text between `start` and `end`. */
type Suggested = { label: string; start: number; end: number; rows: Suggestion[] };

const EVERYONE_COLOR = '#FFB347';

/** Whom the word at the caret can mention. */
export function suggestMentions(
  text: string,
  caret: number,
  people: readonly Person[],
  groups?: MentionGroups,
): Suggested | null {
  const typed = mentionQuery(text, caret);
  if (!typed) return null;
  const { query, start } = typed;
  const groupRows = groups ? groupMentionSuggestions(query, groups.roles, groups.canEveryone, 5) : [];
  // Groups stand before people, yet the first person is the default choice; see `forOne` in
  // `useSuggestions`.
  const rows = [
    ...groupRows.map((row) => suggestGroup(row, people, groups)),
    ...mentionSuggestions(query, people).map(suggestPerson),
  ];
  // The range ends at the caret, so the text after it stays.
  return { label: 'People to mention', start, end: caret, rows };
}

type GroupRow = ReturnType<typeof groupMentionSuggestions<MentionGroups['roles'][number]>>[number];

function suggestGroup(row: GroupRow, people: readonly Person[], groups?: MentionGroups): Suggestion {
  const { key, word, detail, color } = describeGroup(row, people, groups);
  return {
    key,
    label: `Mention @${word}, ${detail}`,
    text: `@${word} `,
    isForMany: true,
    look: (
      <>
        <Text weight="bold" size={15} numberOfLines={1} style={[styles.shrink, { color }]}>
          @{word}
        </Text>
        <Text tone="muted" size={13} numberOfLines={1}>
          {detail}
        </Text>
      </>
    ),
  };
}

function describeGroup(row: GroupRow, people: readonly Person[], groups?: MentionGroups) {
  if (row.kind === 'role') {
    const { id, name, color, count } = row.role;
    return { key: id, word: name, color, detail: count === 1 ? '1 person' : `${count} people` };
  }
  // Counts only those online who are in `people`, not all of `onlineIds`.
  const online = people.filter(({ id }) => groups?.onlineIds.includes(id)).length;
  const detail = row.kind === 'everyone' ? `All ${people.length} here` : `${online} online`;
  return { key: row.kind, word: row.kind, color: EVERYONE_COLOR, detail };
}

const suggestPerson = (person: Person): Suggestion => ({
  key: person.id,
  label: `Mention ${person.displayName}`,
  text: `@${person.username} `,
  look: (
    <>
      <Avatar user={person} size={32} />
      <Text weight="medium" size={15} numberOfLines={1} style={styles.shrink}>
        {person.displayName}
      </Text>
      <Text tone="muted" size={13} numberOfLines={1} style={styles.shrink}>
        @{person.username}
      </Text>
    </>
  ),
});

const COMMANDS_MAX = 6;

/** Commands of bots, while nothing but the beginning of one is typed. */
export function suggestCommands(text: string, commands: readonly SlashCommand[]): Suggested | null {
  // The whole text has to be a slash and a name so far: `/` alone offers the first six commands at
  // most, `/ro` those that begin with `ro`, and `/roll` followed by a space none. Each row's text
  // ends with that space, so taking a command also ends the suggestions.
  if (!/^\/[a-z0-9-]*$/i.test(text)) return null;
  const typed = text.slice(1).toLowerCase();
  const found = commands.filter(({ name }) => name.startsWith(typed)).slice(0, COMMANDS_MAX);
  // Two bots may have a command of the same name, so the bot's name is part of the key.
  const rows = found.map(({ name, description, bot }) => ({
    key: `${bot.displayName}/${name}`,
    label: `/${name}: ${description}`,
    text: `/${name} `,
    look: (
      <View style={styles.shrink}>
        <Text weight="bold" size={15}>
          /{name}
        </Text>
        <Text tone="muted" size={13} numberOfLines={1}>
          {description} · {bot.displayName}
        </Text>
      </View>
    ),
  }));
  return { label: 'Commands', start: 0, end: text.length, rows };
}

/**
 * Offers what is suggested: the list, and what the field needs so that the arrows choose, Return takes and Escape
 * closes it.
 */
export function useSuggestions(
  suggested: Suggested | null,
  onTake: (text: string, place: { start: number; end: number }) => void,
) {
  const id = useId();
  // The row picked with the arrows, by its key and the start of its word. Typing may reorder the
  // rows without losing it, while a word that starts elsewhere begins afresh.
  const [chosen, setChosen] = useState({ key: '', start: 0 });
  // The start of the word whose list was closed. Closed at 5, the list stays closed while the word
  // starts at 5; a word at 9, or none at all, resets this, and the next list opens.
  const [closedAt, setClosedAt] = useState<number | null>(null);
  const start = suggested?.start ?? null;
  // Closed for the word that it was closed at.
  if (closedAt !== null && closedAt !== start) setClosedAt(null);

  const rows = suggested && closedAt !== start ? suggested.rows : [];
  const isOpen = suggested !== null && rows.length > 0;
  const taken = rows.findIndex(({ key }) => key === chosen.key && start === chosen.start);
  const forOne = rows.findIndex(({ isForMany }) => !isForMany);
  // With the rows role, everyone, Ann and nothing picked, `at` is 2, which is Ann. If neither
  // search finds a row, -1 becomes 0.
  const at = Math.max(0, taken < 0 ? forOne : taken);
  useKeyCommand('escape', () => setClosedAt(start), isOpen, 1);

  // `row` is undefined when the list is closed or empty, and then nothing is taken.
  const take = (row?: Suggestion) => {
    if (row && suggested) onTake(row.text, suggested);
  };
  const idOf = (row: number) => `${id}${row}`;
  const move = (by: 1 | -1) => {
    // Wraps at both ends: with three rows, 2 + 1 gives 0, and 0 - 1 gives -1, which `at` reads as
    // the last row.
    const next = rows.at((at + by) % rows.length);
    if (next && start !== null) setChosen({ key: next.key, start });
  };
  return {
    field: choiceKeys(id, isOpen ? idOf(at) : undefined, move, () => take(rows[at])),
    list: isOpen && (
      <List id={id} label={suggested.label}>
        {rows.map((row, place) => (
          <Row
            key={row.key}
            id={idOf(place)}
            chosen={hasChoiceKeys && place === at}
            label={row.label}
            onPress={() => take(row)}
          >
            {row.look}
          </Row>
        ))}
      </List>
    ),
  };
}

/**
 * Taps have to reach the rows while the keyboard is up; without `always` the first one could just
 * close it.
 */
function List({ id, label, children }: { id: string; label: string; children: ReactNode }) {
  const { c } = useTheme();
  return (
    <View
      nativeID={id}
      accessibilityLabel={label}
      accessibilityRole="toolbar"
      style={[styles.list, { borderColor: c.line }]}
    >
      <ScrollView keyboardShouldPersistTaps="always">{children}</ScrollView>
    </View>
  );
}

type RowProps = { id: string; chosen: boolean; label: string; onPress: () => void; children: ReactNode };

/**
 * The ref is set only on the chosen row, so `scrollTo` gets a row when it becomes the chosen one,
 * as the arrows move.
 */
function Row({ id, chosen, label, onPress, children }: RowProps) {
  const { c } = useTheme();
  return (
    <Pressable
      {...keepFocus}
      ref={chosen ? scrollTo : undefined}
      nativeID={id}
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.row, (pressed || chosen) && { backgroundColor: c.surface2 }]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: {
    maxHeight: 240,
    // Between a small phone's header and its keyboard, the field comes first.
    flexShrink: 1,
    borderBottomWidth: StyleSheet.hairlineWidth,
    paddingBottom: 4,
    marginBottom: 4,
  },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    paddingVertical: 6,
  },
  shrink: { flexShrink: 1 },
});
