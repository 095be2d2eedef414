/*
 * Draws one constellation of the directory with its words, a button to join and some tags. The
 * layout reacts to the text size: the button stands beside the words while there is room and drops
 * beneath them when there isn't. Pressing the button or a tag is reported to the parent, which
 * joins or filters.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { plural } from '@/rules';
import { VISIBILITY_LABELS } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { N } from '@/ui/night/palette';
import { JoinButton } from '../joining/JoinButton';
import { useEntry } from '../joining/listed';

/**
 * Further tags are not shown, which keeps the rows at a similar height.
 */
const TAGS = 4;

type Props = {
  /**
   * Only the starting point: the row draws what useEntry makes of it.
   */
  found: DirectoryEntry;
  onPress: (entry: DirectoryEntry) => void;
  /**
   * Gets the bare tag, without the # that is shown before it.
   */
  onTag: (tag: string) => void;
};

export function DirectoryRow({ found, onPress, onTag }: Props) {
  const entry = useEntry(found);
  // The least width for the words grows with the text: at a scale of 1.5 it is 174 and not 116, so
  // the button wraps sooner.
  const { fontScale } = useWindowDimensions();
  const { name, visibility, memberCount, onlineCount, description, tags } = entry;
  const members = plural(memberCount, 'member');
  // Read as one piece in place of the separate texts, so the name isn't cut and the description is
  // heard in full. Without a description the line would end in a space, which trim takes away.
  const about = `${name}. ${VISIBILITY_LABELS[visibility].name}, ${members}, ${onlineCount} online. ${description ?? ''}`;
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <ConstellationIcon c={entry} size={ICON} />
        <View
          accessible
          role="group"
          accessibilityLabel={about.trim()}
          style={[styles.texts, { flexBasis: LEAST_TEXT * fontScale }]}
        >
          <Text size={16} weight="bold" numberOfLines={1}>
            {name}
          </Text>
          <Text size={13} tone="muted">
            {`${visibility === 'approval' ? 'Approval needed' : 'Public'}\u00A0· ${unbroken(members)}`}
            {onlineCount > 0 && (
              <Text size={13} tone="online">
                {`\u00A0· ${unbroken(`${onlineCount} online`)}`}
              </Text>
            )}
          </Text>
          {description && (
            <Text size={14} numberOfLines={2} tone="ink2" style={styles.description}>
              {description}
            </Text>
          )}
        </View>
        <View style={styles.button}>
          <JoinButton compact entry={entry} onPress={() => onPress(entry)} />
        </View>
      </View>
      {tags.length > 0 && (
        <View style={styles.tags}>
          {tags.slice(0, TAGS).map((tag) => (
            <Pressable
              key={tag}
              accessibilityRole="button"
              accessibilityLabel={`Tag ${tag}`}
              hitSlop={{ top: 8, bottom: 8 }}
              onPress={() => onTag(tag)}
              style={({ pressed }) => [styles.tag, pressed && { opacity: 0.8 }]}
            >
              <Text size={12} style={{ color: N.tag }}>
                #{tag}
              </Text>
            </Pressable>
          ))}
        </View>
      )}
    </View>
  );
}

/** A number stays in the line of what it counts. */
const unbroken = (text: string) => text.replaceAll(' ', '\u00a0');

/**
 * These sizes are read when the row renders and by the styles below, so they have to stand above
 * the styles but may come after the component.
 */
const ICON = 48;
/** Where the button would leave less than this for the words, it stands beneath. */
const LEAST_TEXT = 116;
/**
 * Also part of the tags' indent: 48 for the icon and 12 for the gap put them at 60, in line with
 * the words.
 */
const GAP = 12;

/**
 * The row wraps by the flexBasis of the words, which then grow into whatever is left. The
 * automatic margin keeps the button at the right edge, also when it stands on a line of its own.
 */
const styles = StyleSheet.create({
  card: {
    gap: 8,
    marginBottom: 10,
    padding: 14,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
  },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  texts: { flexGrow: 1, maxWidth: '100%', gap: 2 },
  button: { marginLeft: 'auto', justifyContent: 'center' },
  description: { lineHeight: 19, marginTop: 2 },
  // Below the words, and also below the button: they need the whole width.
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginLeft: ICON + GAP },
  tag: {
    minHeight: 26,
    justifyContent: 'center',
    paddingHorizontal: 9,
    borderRadius: 13,
    backgroundColor: N.card2,
  },
});
