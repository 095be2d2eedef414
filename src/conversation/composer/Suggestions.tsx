import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { Person } from '@/core/records';
import { keepFocus } from '@/platform/keepFocus';
import { groupMentionSuggestions, mentionQuery, mentionSuggestions } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

export type MentionGroups = {
  roles: readonly {
    id: string;
    name: string;
    kind: string;
    mentionable: boolean;
    color: string;
    /** How many have the role. */
    count: number;
  }[];
  canEveryone: boolean;
  /** Who isn't offline. */
  onlineIds: readonly string[];
};

/** What a bot answers after a slash. */
export type SlashCommand = { name: string; description: string; bot: { displayName: string } };

type MentionsProps = {
  text: string;
  caret: number;
  people: readonly Person[];
  groups?: MentionGroups;
  /** With the word to put after the "@" that stands at `start`. */
  onPick: (word: string, start: number) => void;
};

const EVERYONE_COLOR = '#FFB347';

/** Whom the word at the caret can mention. */
export function Mentions({ text, caret, people, groups, onPick }: MentionsProps) {
  const typed = mentionQuery(text, caret);
  if (!typed) return null;
  const { query, start } = typed;
  const groupRows = groups ? groupMentionSuggestions(query, groups.roles, groups.canEveryone, 5) : [];
  const found = mentionSuggestions(query, people);
  if (groupRows.length + found.length === 0) return null;
  return (
    <List label="People to mention">
      {groupRows.map((row) => {
        const { key, word, detail, color } = describeGroup(row, people, groups);
        return (
          <Row key={key} label={`Mention @${word}, ${detail}`} onPress={() => onPick(word, start)}>
            <Text weight="bold" size={15} numberOfLines={1} style={[styles.shrink, { color }]}>
              @{word}
            </Text>
            <Text tone="muted" size={13} numberOfLines={1}>
              {detail}
            </Text>
          </Row>
        );
      })}
      {found.map((person) => (
        <Row
          key={person.id}
          label={`Mention ${person.displayName}`}
          onPress={() => onPick(person.username, start)}
        >
          <Avatar user={person} size={32} />
          <Text weight="medium" size={15} numberOfLines={1} style={styles.shrink}>
            {person.displayName}
          </Text>
          <Text tone="muted" size={13} numberOfLines={1} style={styles.shrink}>
            @{person.username}
          </Text>
        </Row>
      ))}
    </List>
  );
}

type GroupRow = ReturnType<typeof groupMentionSuggestions<MentionGroups['roles'][number]>>[number];

function describeGroup(row: GroupRow, people: readonly Person[], groups?: MentionGroups) {
  if (row.kind === 'role') {
    const { id, name, color, count } = row.role;
    return { key: id, word: name, color, detail: count === 1 ? '1 person' : `${count} people` };
  }
  const online = people.filter(({ id }) => groups?.onlineIds.includes(id)).length;
  const detail = row.kind === 'everyone' ? `All ${people.length} here` : `${online} online`;
  return { key: row.kind, word: row.kind, color: EVERYONE_COLOR, detail };
}

type CommandsProps = {
  text: string;
  commands: readonly SlashCommand[];
  onPick: (name: string) => void;
};

const COMMANDS_MAX = 6;

/** Commands of bots, while nothing but the beginning of one is typed. */
export function Commands({ text, commands, onPick }: CommandsProps) {
  if (!/^\/[a-z0-9-]*$/i.test(text)) return null;
  const typed = text.slice(1).toLowerCase();
  const found = commands.filter(({ name }) => name.startsWith(typed)).slice(0, COMMANDS_MAX);
  if (found.length === 0) return null;
  return (
    <List label="Commands">
      {found.map(({ name, description, bot }) => (
        <Row
          key={`${bot.displayName}/${name}`}
          label={`/${name}: ${description}`}
          onPress={() => onPick(name)}
        >
          <View style={styles.shrink}>
            <Text weight="bold" size={15}>
              /{name}
            </Text>
            <Text tone="muted" size={13} numberOfLines={1}>
              {description} · {bot.displayName}
            </Text>
          </View>
        </Row>
      ))}
    </List>
  );
}

function List({ label, children }: { label: string; children: ReactNode }) {
  const { c } = useTheme();
  return (
    <View accessibilityLabel={label} role="list" style={[styles.list, { borderColor: c.line }]}>
      <ScrollView keyboardShouldPersistTaps="always">{children}</ScrollView>
    </View>
  );
}

type RowProps = { label: string; onPress: () => void; children: ReactNode };

function Row({ label, onPress, children }: RowProps) {
  const { c } = useTheme();
  return (
    <Pressable
      {...keepFocus}
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface2 }]}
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
