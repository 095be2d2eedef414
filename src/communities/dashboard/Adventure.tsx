/*
 * Offers public constellations in three ways: by type, by popular tag and as single suggestions.
 * The types come from the app's rules and are there at once, while tags and suggestions wait for
 * the server's answer. A type or a tag opens the directory narrowed to it; a pressed suggestion is
 * handed to the caller, who decides what happens.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { DirectoryEntry } from '@/core/constellationRecords';
import { useServer } from '@/core/serverData';
import { DISCOVER } from '@/core/stores/arriving';
import { openDirectory } from '@/navigation';
import { CONSTELLATION_TYPES } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { Chip } from '@/ui/night/Chip';
import { N } from '@/ui/night/palette';
import { discover } from '../joining/listed';
import { Suggestion } from './Suggestion';

/**
 * An upper limit: with fewer tags, `slice` gives them all.
 */
const TAGS = 6;
/**
 * Filtered once as the module loads, since the list doesn't depend on anything that changes.
 */
const KINDS = CONSTELLATION_TYPES.filter(({ id }) => id !== 'other');

/** Public constellations to try. */
export function Adventure({ onPress }: { onPress: (entry: DirectoryEntry) => void }) {
  // Before an answer `data` is undefined, and comparing its missing length with 0 is false. So the
  // line about nothing new shows only for an answer with an empty list, not while loading.
  const { data } = useServer(DISCOVER, discover);
  return (
    <View style={styles.column}>
      <View style={styles.heading}>
        <Text display size={22} weight="bold" accessibilityRole="header" level={2}>
          Adventure to new constellations
        </Text>
        <Text size={14} tone="muted">
          Public communities you can join or ask to join.
        </Text>
      </View>
      <View style={styles.chips}>
        {KINDS.map(({ id, name }) => (
          <Chip key={id} label={name} onPress={() => openDirectory({ type: id })} />
        ))}
      </View>
      {data && data.tags.length > 0 && (
        <View style={styles.chips}>
          <Text size={13} weight="bold" tone="muted" style={styles.popular}>
            Popular
          </Text>
          {data.tags.slice(0, TAGS).map((tag) => (
            <Tag key={tag} tag={tag} />
          ))}
        </View>
      )}
      {data?.suggestions.length === 0 && (
        <Text size={14} tone="muted">
          Nothing new to try right now. Search the directory for more.
        </Text>
      )}
      {data && data.suggestions.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.suggestions}
          contentContainerStyle={styles.inRow}
        >
          {data.suggestions.map((entry) => (
            <Suggestion key={entry.id} found={entry} onPress={onPress} />
          ))}
        </ScrollView>
      )}
    </View>
  );
}

/**
 * The pill is 32 high, and 6 more above and below make 44 to touch.
 */
const Tag = ({ tag }: { tag: string }) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={`Tag ${tag}`}
    hitSlop={{ top: 6, bottom: 6 }}
    onPress={() => openDirectory({ tag })}
    style={({ pressed }) => [styles.tag, pressed && { opacity: 0.8 }]}
  >
    <Text size={13} style={{ color: N.tag }}>
      #{tag}
    </Text>
  </Pressable>
);

/**
 * The suggestions reach 18 past the column on both sides, so cards scroll out to there, and the
 * same 18 as padding inside puts the first card back in line with the text above. Without
 * `flexGrow: 0` the scroll view could stretch in height.
 */
const styles = StyleSheet.create({
  column: { gap: 16, marginTop: 30 },
  heading: { gap: 4 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  popular: { marginRight: 2 },
  tag: {
    minHeight: 32,
    justifyContent: 'center',
    paddingHorizontal: 11,
    borderRadius: 16,
    backgroundColor: N.card2,
  },
  suggestions: { marginHorizontal: -18, flexGrow: 0 },
  inRow: { paddingHorizontal: 18, paddingVertical: 4, gap: 12 },
});
