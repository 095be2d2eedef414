import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { wholeName } from '@/core/format';
import { highestFirst, roleColor } from '@/core/roles';
import { hexA } from '@/rules';
import { monthYear } from '@/rules/times';
import { useIsAhead } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { MemberFace } from './MemberFace';

type Props = { c: Pick<ConstellationDetail, 'ownerId' | 'roles'>; m: ConstellationMember };

/** What somebody is here: their own roles, then everybody's. */
function heldRoles({ ownerId, roles }: Props['c'], { user, roleIds }: ConstellationMember) {
  const isOwner = user.id === ownerId;
  return [
    ...roles
      .filter(({ id, kind }) => roleIds.includes(id) || (isOwner && kind === 'owner'))
      .sort(highestFirst),
    ...roles.filter(({ kind }) => kind === 'member' && !isOwner),
  ];
}

export function MemberHead({ c, m }: Props) {
  const isOut = useIsAhead(m.timedOutUntil);
  return (
    <>
      <View style={styles.head}>
        <MemberFace m={m} size={60} ring={N.card} />
        <View style={styles.names}>
          <Text display size={21} numberOfLines={1} accessibilityRole="header">
            {wholeName(m.user)}
          </Text>
          <Text size={13} numberOfLines={1} tone="muted">
            @{m.user.username} · joined {monthYear(m.joinedAt)}
          </Text>
        </View>
      </View>
      <View style={styles.chips}>
        {heldRoles(c, m).map((role) => (
          <View key={role.id} style={[styles.chip, { backgroundColor: N.card2 }]}>
            <View style={[styles.dot, { backgroundColor: roleColor(role) }]} />
            <Text size={12} weight="bold" numberOfLines={1} style={styles.shrinking}>
              {role.name}
            </Text>
          </View>
        ))}
        {isOut && (
          <View style={[styles.chip, { backgroundColor: hexA(N.amber, 0.14) }]}>
            <Glyph name="timer" size={13} color={N.amber} />
            <Text size={12} weight="bold" tone="accent">
              Timed out
            </Text>
          </View>
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    maxWidth: '100%',
    minHeight: 28,
    paddingHorizontal: 11,
    borderRadius: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  dot: { width: 9, height: 9, borderRadius: 4.5 },
  shrinking: { flexShrink: 1 },
});
