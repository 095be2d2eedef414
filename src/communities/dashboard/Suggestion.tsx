/*
 * Draws a small upright card for a constellation found in the directory, with a coloured band, its
 * icon, its numbers and a button to join. The entry given is first passed through useEntry, and
 * everything shown or handed on comes from that result.
 */
import { StyleSheet, View } from 'react-native';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { hexA } from '@/rules';
import { Text } from '@/ui/controls';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { N, themeOf } from '@/ui/night/palette';
import { JoinButton } from '../joining/JoinButton';
import { kindName } from '../joining/kinds';
import { useEntry } from '../joining/listed';

/**
 * Used for the icon's size and for its overlap, so the two change together.
 */
const ICON = 44;

/**
 * onPress gets the entry as useEntry has it, which need not be the one in found.
 */
type Props = { found: DirectoryEntry; onPress: (entry: DirectoryEntry) => void };

/** A constellation that I might like. */
export function Suggestion({ found, onPress }: Props) {
  const entry = useEntry(found);
  const { banner, glow } = themeOf(entry.color);
  // May be empty, and then its separator goes too, so the line begins with the number of members.
  const kind = kindName(entry.type);
  return (
    <View style={styles.card}>
      <View style={[styles.band, { backgroundColor: banner }]}>
        <View
          style={[styles.star, { backgroundColor: glow, boxShadow: `0 0 12px 4px ${hexA(glow, 0.45)}` }]}
        />
      </View>
      <View style={styles.column}>
        <ConstellationIcon c={entry} size={ICON} border={N.card} style={styles.icon} />
        <Text size={16} weight="bold" numberOfLines={1}>
          {entry.name}
        </Text>
        <Text size={13} tone="muted">
          {`${kind ? `${kind} · ` : ''}${entry.memberCount} members · `}
          <Text size={13} tone="online">{`${entry.onlineCount} online`}</Text>
        </Text>
        <View style={styles.space} />
        <JoinButton entry={entry} onPress={() => onPress(entry)} />
      </View>
    </View>
  );
}

/**
 * The icon is pulled up by half its size, 22 of 44, so it sits across the lower edge of the band.
 * Where a row makes the card taller than its content, the growing column and space keep the button
 * at the bottom.
 */
const styles = StyleSheet.create({
  card: {
    width: 250,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
    overflow: 'hidden',
  },
  band: { height: 56 },
  star: { position: 'absolute', top: 18, right: 34, width: 4, height: 4, borderRadius: 2 },
  column: { flexGrow: 1, paddingHorizontal: 14, paddingBottom: 14, gap: 3 },
  icon: { marginTop: -ICON / 2, marginBottom: 4 },
  space: { flexGrow: 1 },
});
