/*
 * Lists a constellation's nebulas in sections, with a heading to fold each named one and a row
 * that suits the kind of nebula. What is folded lives in a store by constellation, so it outlasts
 * the component and holds for all lists of the same constellation. heightsOf boils down what moves
 * the rows to one string; useSettled is given it, and until that reports stillness the list takes
 * no presses.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { create } from 'zustand';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { type NebulaSection, sectionsOf } from '@/core/nebulaSections';
import { gateLabel } from '@/core/roles';
import { onSignOut } from '@/core/session';
import { toggled } from '@/core/toggled';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { N } from '@/ui/night/palette';
import { useSettled } from '@/ui/Settled';
import { TextRow } from './TextRow';
import { VoiceRow } from './VoiceRow';

/** By constellation: the categories that are folded, until the app ends. */
const useFolded = create<Record<string, readonly string[]>>()(() => ({}));
// The second argument replaces the whole state. Merging in an empty object would leave each fold
// as it was.
onSignOut(() => useFolded.setState({}, true));

function fold(cid: string, category: string) {
  haptic.select();
  // The store merges what is returned, so the folds of other constellations stay. The empty
  // default serves one where nothing has been folded yet.
  useFolded.setState(({ [cid]: folded = [] }) => ({
    [cid]: toggled(folded, category),
  }));
}

type Props = {
  c: ConstellationDetail;
  selected?: string;
  /** In a column beside the open nebula. */
  dense?: boolean;
  onOpen: (nebula: Nebula) => void;
};

export function NebulaList({ c, selected, dense = false, onOpen }: Props) {
  // Picks out this constellation's folds alone, so that folding in another one does not redraw the
  // list.
  const folded = useFolded((s) => s[c.id]);
  // Stands above the early return, because hooks must run in the same order on each render.
  const isStill = useSettled(heightsOf(c, dense), true);
  if (c.nebulas.length === 0) {
    return (
      <Text size={14} tone="muted" style={styles.empty}>
        No nebulas yet.
      </Text>
    );
  }
  return (
    <View pointerEvents={isStill ? undefined : 'none'} style={dense ? styles.dense : styles.list}>
      {sectionsOf(c).map((section) => {
        const isFolded = folded?.includes(section.id) ?? false;
        return (
          <View key={section.id}>
            {section.name !== null && <Heading c={c} section={section} folded={isFolded} />}
            {!isFolded &&
              section.nebulas.map((nebula) => {
                // What both kinds of row are given. The gate stays undefined unless the nebula is
                // kept to certain roles.
                const row = {
                  cid: c.id,
                  nebula,
                  gate: nebula.visibility === 'roles' ? gateLabel(c, nebula.roleIds) : undefined,
                  selected: nebula.id === selected,
                  dense,
                  onOpen,
                };
                // Undefined where voice has no entry for the nebula; a VoiceRow then says that
                // nobody is in it.
                const entry = c.voice.find(({ nebulaId }) => nebulaId === nebula.id);
                return nebula.kind === 'voice' ? (
                  <VoiceRow key={nebula.id} {...row} entry={entry} />
                ) : (
                  <TextRow key={nebula.id} {...row} />
                );
              })}
          </View>
        );
      })}
    </View>
  );
}

/** Whoever comes into voice, or leaves it, pushes the rows below: another nebula comes under the finger. */
const heightsOf = ({ nebulas, voice }: ConstellationDetail, dense: boolean) =>
  nebulas
    .map(({ id }) => {
      const people = voice.find(({ nebulaId }) => nebulaId === id)?.userIds.length ?? 0;
      // A fourth person turns 'Deck 3' into 'Deck 4' in the dense column, which lists people by
      // name. Elsewhere it stays 'Deck true', and only the first to come or the last to leave
      // changes it.
      return `${id} ${dense ? people : people > 0}`;
    })
    .join();

type HeadingProps = { c: ConstellationDetail; section: NebulaSection; folded: boolean };

function Heading({ c, section: { id, name, nebulas }, folded }: HeadingProps) {
  const category = c.categories.find((one) => one.id === id);
  // Told only while folded, since open rows speak for themselves. Muted nebulas count, too: one
  // unread message in one of them is enough.
  const hasNews = folded && nebulas.some((nebula) => nebula.unreadCount + nebula.mentionCount > 0);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${name}, ${folded ? `folded${hasNews ? ', new messages inside' : ''}` : 'open'}`}
      accessibilityHint={folded ? 'Shows its nebulas' : 'Hides its nebulas'}
      aria-expanded={!folded}
      onPress={() => fold(c.id, id)}
      style={({ pressed }) => [styles.heading, pressed && { opacity: 0.7 }]}
    >
      <Icon name={folded ? 'chevronRight' : 'chevronDown'} size={12} color={N.faint} strokeWidth={2.6} />
      <Text size={12} weight="bold" numberOfLines={1} tone="muted" style={styles.caps}>
        {name}
      </Text>
      {category?.visibility === 'roles' && (
        <View accessibilityLabel={`Only ${gateLabel(c, category.roleIds)}`}>
          <Icon name="lock" size={12} color={N.faint} />
        </View>
      )}
      {hasNews && <View style={styles.news} />}
    </Pressable>
  );
}

/**
 * In news, the automatic left margin takes up the free width and so pushes the dot to the far end
 * of the heading. caps may shrink, so a long name gives way to the lock and the dot.
 */
const styles = StyleSheet.create({
  list: { paddingHorizontal: 12, gap: 6 },
  dense: { paddingHorizontal: 8, gap: 4 },
  empty: { textAlign: 'center', padding: 24 },
  heading: { minHeight: 40, paddingHorizontal: 8, flexDirection: 'row', alignItems: 'center', gap: 6 },
  caps: { textTransform: 'uppercase', letterSpacing: 0.8, flexShrink: 1 },
  news: {
    width: 8,
    height: 8,
    borderRadius: 4,
    marginLeft: 'auto',
    marginRight: 4,
    backgroundColor: N.orange,
  },
});
