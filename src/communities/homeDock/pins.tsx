/*
 * Shows the pinned nebulas in two forms, a strip of chips and a list of rows, both fed by the same
 * `pins` array. A press in either goes through `open`, which puts a text nebula into the dock's
 * store or closes the dock and navigates for other kinds. Both forms rank news alike, with
 * mentions before unread messages.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { NebulaPin } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import { flyToPlace } from '@/navigation';
import { Text } from '@/ui/controls';
import { CountBadge } from '@/ui/night/CountBadge';
import { SpeakerGlyph, StarGlyph } from '@/ui/night/glyphs';
import { N, themeOf } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { leaveBy } from './constellations';
import { useHomeDock } from './homeDock';

/** Talk by text opens here. One flies to voices and to the signals of a forum. */
function open(pin: NebulaPin) {
  // For text, one `setState` takes away the card or sheet and sets the pin together, so the two
  // are never shown at once by this step. `leaveBy` returns a handler, hence the extra call at the
  // end of the other branch.
  const { constellationId, nebula } = pin;
  if (nebula.kind === 'text') useHomeDock.setState({ open: null, nebula: pin });
  else leaveBy(() => flyToPlace({ constellationId, nebulaId: nebula.id }))();
}

export function PinGlyph({ pin }: { pin: NebulaPin }) {
  // Tinted with the accent of the constellation's colour, so pins from different places can be
  // told apart. Kinds other than voice share the star.
  const tint = themeOf(pin.color).accent;
  return pin.nebula.kind === 'voice' ? <SpeakerGlyph color={tint} /> : <StarGlyph color={tint} />;
}

/** The pinned nebulas in one line, or nothing. */
export function PinChips() {
  const pins = useCx((s) => s.pins);
  // Returning null, and not an empty ScrollView, leaves no gap in a parent that spaces its
  // children.
  if (pins.length === 0) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.chips}
    >
      {pins.map((pin) => (
        <PinChip key={pin.nebula.id} pin={pin} />
      ))}
    </ScrollView>
  );
}

function PinChip({ pin }: { pin: NebulaPin }) {
  const edge = useStrongEdge();
  const { name, mentionCount, unreadCount } = pin.nebula;
  // Serves twice: it ends the spoken label, and being non-empty makes the name bold. With 2
  // mentions and 5 unread it is ", mentions you"; with 0 and 5 it is ", new messages". The visible
  // marks follow the same order, "@" or else a dot.
  const news = mentionCount > 0 ? ', mentions you' : unreadCount > 0 ? ', new messages' : '';
  // The chip is at least 38 high, and the hit slop of 4 above and below brings the touch area to
  // 46. `edge` comes after `styles.chip`, so it can override the border.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${name} in ${pin.constellationName}${news}`}
      hitSlop={{ top: 4, bottom: 4 }}
      onPress={() => open(pin)}
      style={({ pressed }) => [styles.chip, edge, pressed && styles.pressed]}
    >
      <PinGlyph pin={pin} />
      <Text size={14} weight={news ? 'bold' : 'medium'} numberOfLines={1} style={styles.chipName}>
        {name}
      </Text>
      {mentionCount > 0 ? (
        <Text size={14} weight="bold" style={{ color: N.violetText }}>
          @
        </Text>
      ) : (
        unreadCount > 0 && <View style={styles.dot} />
      )}
    </Pressable>
  );
}

/** The pinned nebulas with where they are, or how to pin one. */
export function PinList() {
  const pins = useCx((s) => s.pins);
  if (pins.length === 0) {
    return (
      <Text size={14} tone="muted" style={styles.hint}>
        Hold a nebula in Constellations and pick "Pin to Quivel dock" to keep it here.
      </Text>
    );
  }
  // The index only tells the first row, which goes without a dividing line. Keys are nebula ids,
  // so a nebula may be in `pins` only once.
  return (
    <View style={styles.list}>
      {pins.map((pin, at) => (
        <PinRow key={pin.nebula.id} pin={pin} first={at === 0} />
      ))}
    </View>
  );
}

function PinRow({ pin, first }: { pin: NebulaPin; first: boolean }) {
  const { name, mentionCount, unreadCount } = pin.nebula;
  // Unlike a chip, a row tells how many: 0 mentions and 5 unread read ", 5 new". With mentions,
  // the unread number is left out of both the label and the badge.
  const news = mentionCount > 0 ? ', mentions you' : unreadCount > 0 ? `, ${unreadCount} new` : '';
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${name}, ${pin.constellationName}${news}`}
      onPress={() => open(pin)}
      style={({ pressed }) => [styles.row, !first && styles.line, pressed && styles.pressedRow]}
    >
      <PinGlyph pin={pin} />
      <View style={styles.names}>
        <Text size={15} weight={news ? 'bold' : 'regular'} numberOfLines={1}>
          {name}
        </Text>
        <Text size={13} numberOfLines={1} tone="muted">
          {pin.constellationName}
          {mentionCount > 0 && ' · mentioned you'}
        </Text>
      </View>
      {mentionCount > 0 ? (
        <Text size={14} weight="bold" style={{ color: N.violetText }}>
          @{mentionCount}
        </Text>
      ) : (
        <CountBadge count={unreadCount} ring={N.card} />
      )}
    </Pressable>
  );
}

/**
 * `overflow: 'hidden'` on the list clips a pressed row's background to the rounded corners. A chip
 * is at most 220 wide, and `flexShrink` lets a long name be cut short inside it, leaving room for
 * the mark.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  chips: { gap: 8, paddingHorizontal: 18 },
  chip: {
    minHeight: 38,
    maxWidth: 220,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 13,
    borderWidth: 1,
    borderRadius: 19,
    borderColor: N.edge,
    backgroundColor: N.card,
  },
  chipName: { flexShrink: 1 },
  pressed: { opacity: 0.75 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: N.orange },
  hint: { paddingHorizontal: 18 },
  list: {
    marginHorizontal: 14,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 18,
    borderColor: N.line2,
    backgroundColor: N.card,
  },
  row: {
    minHeight: 58,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 8,
  },
  line: { borderTopWidth: 1, borderTopColor: N.line },
  pressedRow: { backgroundColor: N.card2 },
  names: { flex: 1, minWidth: 0, gap: 1 },
});
