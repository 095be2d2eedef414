/*
 * Gives each nebula row its frame: the press that opens it, its backgrounds, and the menu on a
 * long press or right click. The content comes in as children, for which Mentions and LockBadge
 * are ready-made parts. For the menu, useHeldRow measures the row and passes its place to
 * nebulaMenu along with Lifted, a simpler drawing of the same nebula.
 */
import { type ReactNode, useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Nebula } from '@/core/constellationRecords';
import { chosenButton, onRightClick } from '@/platform/buttons';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { CountBadge } from '@/ui/night/CountBadge';
import { measure } from '@/ui/night/contextMenu';
import { SpeakerGlyph, StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { nebulaMenu } from '../nebulas/nebulaMenu';

export type RowProps = {
  cid: string;
  nebula: Nebula;
  /** Who may see it, when not everybody. */
  gate?: string;
  selected: boolean;
  dense: boolean;
  /**
   * Hands over the whole nebula, not just its id, so the caller can tell a voice nebula from a
   * text one.
   */
  onOpen: (nebula: Nebula) => void;
};

type Props = RowProps & {
  /** Has news. */
  lit?: boolean;
  /**
   * Read out in place of the content, so whatever the children show, such as a count or a gate,
   * has to be said here, too.
   */
  label: string;
  hint?: string;
  children: ReactNode;
};

/** What the rows of all kinds of nebula do alike: a press opens it, and holding shows what can be done with it. */
export function NebulaRow({ cid, nebula, selected, dense, lit, label, hint, onOpen, children }: Props) {
  const [row, hold] = useHeldRow(cid, nebula);
  return (
    <Pressable
      ref={row}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityHint={hint}
      {...chosenButton(selected)}
      delayLongPress={350}
      onLongPress={hold}
      {...onRightClick(hold)}
      onPress={() => onOpen(nebula)}
      style={({ pressed }) => [
        styles.row,
        dense && styles.dense,
        lit && !dense && styles.lit,
        selected && styles.selected,
        pressed && styles.pressed,
      ]}
    >
      {children}
    </Pressable>
  );
}

/**
 * Returns the ref and the handler as a pair: hold can measure only once the ref is on a mounted
 * row.
 */
function useHeldRow(cid: string, nebula: Nebula) {
  const row = useRef<View>(null);
  async function hold() {
    const anchor = await measure(row.current);
    // Without a measured place the menu has nothing to stand at, so it does not open.
    if (anchor) nebulaMenu({ id: cid }, nebula, anchor, <Lifted nebula={nebula} />);
  }
  // As a constant tuple, each place keeps its own type; a plain array would mix the ref and the
  // function into one.
  return [row, hold] as const;
}

/** Stands for the row while its menu is open. */
const Lifted = ({ nebula: { kind, name, mentionCount, unreadCount } }: Pick<Props, 'nebula'>) => (
  <View style={styles.lifted}>
    {kind === 'voice' ? <SpeakerGlyph color={N.amber} /> : <StarGlyph color={N.amber} />}
    <Text size={15} weight="bold" numberOfLines={1} style={styles.liftedName}>
      {name}
    </Text>
    {mentionCount > 0 ? (
      <Mentions count={mentionCount} />
    ) : (
      <CountBadge count={unreadCount} ring={N.raised} />
    )}
  </View>
);

export const Mentions = ({ count }: { count: number }) => (
  <Text size={13} weight="bold" style={{ color: N.violet }}>
    @{count}
  </Text>
);

/** Names who may see a nebula. */
export const LockBadge = ({ gate }: { gate: string }) => (
  <View aria-hidden style={styles.gate}>
    <Icon name="lock" size={11} color={N.faint} strokeWidth={2.2} />
    <Text size={11} weight="medium" numberOfLines={1} tone="faint" style={styles.gateText}>
      {gate}
    </Text>
  </View>
);

/**
 * The row applies these in order, and later ones win: a selected row with news has the selected
 * background, and a press covers both. A dense row is 40 high at least instead of 44, and news
 * does not change its background.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 44,
    paddingHorizontal: 12,
    borderRadius: 12,
    justifyContent: 'center',
  },
  dense: { minHeight: 40, paddingHorizontal: 10, borderRadius: 10 },
  lit: { backgroundColor: N.card },
  selected: { backgroundColor: N.raised },
  pressed: { backgroundColor: N.card2 },
  lifted: {
    height: 52,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderRadius: 14,
    backgroundColor: N.raised,
    boxShadow: '0 12px 30px rgba(0,0,0,0.5)',
  },
  liftedName: { flex: 1, minWidth: 0 },
  gate: { maxWidth: 120, flexDirection: 'row', alignItems: 'center', gap: 4 },
  gateText: { flexShrink: 1 },
});
