/*
 * Draws the row of a text nebula or forum inside the shared NebulaRow. Counts, muting and
 * selection are boiled down to a few flags, which decide the glyph, the weight and the colours.
 * What the eye gets from badges and icons is put into one spoken label as well.
 */
import { StyleSheet, View } from 'react-native';
import type { Nebula } from '@/core/constellationRecords';
import { isQuiet } from '@/core/nebulaSections';
import { plural, shortCount } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { LockBadge, Mentions, NebulaRow, type RowProps } from './NebulaRow';

/** A nebula to write in, or a forum. */
export function TextRow(props: RowProps) {
  const { nebula, gate, selected } = props;
  const { kind, name, unreadCount, mentionCount, readOnly } = nebula;
  // Muting keeps the row from lighting up and hides the count of unread messages, but a mention
  // still shows its badge.
  const muted = isQuiet(nebula);
  const lit = unreadCount + mentionCount > 0 && !muted;
  // An open row looks as strong as one with news, yet NebulaRow is only told about real news
  // through lit.
  const stands = lit || selected;
  return (
    <NebulaRow
      {...props}
      lit={lit}
      label={labelOf(nebula, muted, gate)}
      hint="Hold for notifications and pinning"
    >
      <View style={styles.line}>
        {kind === 'forum' ? (
          <Text aria-hidden size={13} allowFontScaling={false} style={!stands && styles.faint}>
            💬
          </Text>
        ) : (
          <StarGlyph color={stands ? N.amber : N.faint} />
        )}
        <Text
          size={15}
          weight={stands ? 'bold' : 'regular'}
          numberOfLines={1}
          tone={stands ? 'ink' : muted ? 'faint' : 'ink2'}
          style={styles.name}
        >
          {name}
        </Text>
        {mentionCount > 0 ? <Mentions count={mentionCount} /> : lit && <Count count={unreadCount} />}
        {muted && <Icon name="bellOff" size={14} color={N.faint} />}
        {gate !== undefined ? (
          <LockBadge gate={gate} />
        ) : (
          readOnly && <Icon name="lock" size={13} color={N.faint} />
        )}
      </View>
    </NebulaRow>
  );
}

/**
 * Puts the facts in a fixed order and drops those that don't apply. A muted nebula "plans" with 3
 * unread and no mentions reads "plans, 3 new, muted". A gated one that is also read only has both
 * facts here, though the row shows just the gate's badge.
 */
function labelOf({ name, mentionCount, unreadCount, readOnly }: Nebula, muted: boolean, gate?: string) {
  // With mentions, the unread count isn't spoken, just as the row shows one badge and not two.
  const news =
    mentionCount > 0 ? `${plural(mentionCount, 'mention')} of you` : unreadCount > 0 && `${unreadCount} new`;
  return [name, news, readOnly && 'read only', muted && 'muted', gate && `only ${gate}`]
    .filter(Boolean)
    .join(', ');
}

/**
 * Used only when there are no mentions, so a lit row then has at least one unread message to
 * count.
 */
const Count = ({ count }: { count: number }) => (
  <View style={styles.count}>
    <Text size={12} weight="bold" style={{ color: N.orangeInk }}>
      {shortCount(count)}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  faint: { opacity: 0.6 },
  name: { flex: 1, minWidth: 0 },
  count: {
    minWidth: 22,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 11,
    alignItems: 'center',
    backgroundColor: N.orange,
  },
});
