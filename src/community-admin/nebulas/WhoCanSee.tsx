/*
 * Offers the choice between everyone and some roles, for a nebula or a category, and with roles a
 * chip for each chosen one. It keeps no state: the caller holds the gate, and a change gives
 * `onChange` a whole new gate with both visibility and role ids. Whether and when that is saved is
 * up to the caller.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationDetail, Role, RoleGate } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { isGiven } from '@/core/roles';
import { roleNight } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Chip } from '@/ui/night/Chip';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { chooseFrom } from '@/ui/overlays';
import { ChoiceCard } from '../kit/ChoiceCard';
import { Section } from '../kit/Section';

type Props = {
  c: ConstellationDetail;
  what: 'nebula' | 'category';
  gate: RoleGate;
  /** The chosen roles stay with "Everyone", for whoever switches back. */
  onChange: (gate: RoleGate) => void;
};

/** Everybody, or only some roles. */
export function WhoCanSee({ c, what, gate, onChange }: Props) {
  const { visibility, roleIds } = gate;
  // `isGiven` decides which roles count at all; the others appear neither as chips nor among those
  // to add.
  const roles = c.roles.filter(isGiven);
  // In the order of `roleIds`. An id without a role in `roles` gets no chip but stays in the gate:
  // with ids ['a', 'gone'] and roles a and b, the chip is a, the offer is b, and 'gone' is still
  // passed on.
  const chosen = roleIds.flatMap((id) => roles.find((role) => role.id === id) ?? []);
  const others = roles.filter(({ id }) => !roleIds.includes(id));
  const title = `Who can see this ${what}`;
  const cards = [
    { id: 'everyone', name: 'Everyone', line: `All members of ${c.name}` },
    {
      id: 'roles',
      name: 'Only these roles',
      line: what === 'nebula' ? "Everyone else won't know it's here" : 'Hides every nebula inside',
    },
  ] as const;

  async function add() {
    const id = await chooseFrom(
      others.map(({ id, name, selfAssign }) => ({
        key: id,
        label: name,
        detail: selfAssign ? 'Members pick it' : undefined,
      })),
      'Add a role',
    );
    // Added at the end, so the new chip comes last. Without a choice the gate stays untouched.
    if (id) onChange({ visibility, roleIds: [...roleIds, id] });
  }

  // The roles part depends on visibility alone, so kept role ids don't show while "Everyone" is
  // on. The hint to add a role counts chips, not ids, so it also shows when none of the ids has a
  // role here.
  return (
    <Section title={title}>
      <View accessibilityRole="radiogroup" accessibilityLabel={title} style={styles.cards}>
        {cards.map(({ id, name, line }) => (
          <ChoiceCard
            beside="Everyone"
            key={id}
            name={name}
            what={line}
            accessibilityLabel={`${name}. ${line}`}
            on={id === visibility}
            onPress={() => {
              haptic.select();
              onChange({ visibility: id, roleIds });
            }}
          />
        ))}
      </View>
      {visibility === 'roles' && (
        <>
          <View style={styles.chips}>
            {chosen.map((role) => (
              <RoleChip
                key={role.id}
                role={role}
                onRemove={() => onChange({ visibility, roleIds: roleIds.filter((id) => id !== role.id) })}
              />
            ))}
            {others.length > 0 && <Chip dashed label="+ Add role" onPress={add} />}
          </View>
          {chosen.length === 0 && (
            <Text size={13} tone="accent">
              Add a role, or only the Owner and admins will see it.
            </Text>
          )}
          <Text size={13} tone="muted">
            Owner and admins can always see it.
          </Text>
        </>
      )}
    </Section>
  );
}

/**
 * The whole chip is the button that removes the role. At its least height of 34 it takes touches
 * over 46, with 6 more above and below.
 */
function RoleChip({ role: { name, color, selfAssign }, onRemove }: { role: Role; onRemove: () => void }) {
  const edge = useStrongEdge();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Remove ${name}`}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onRemove}
      style={({ pressed }) => [styles.chip, edge, pressed && { opacity: 0.85 }]}
    >
      <View style={[styles.dot, { backgroundColor: roleNight(color).dot }]} />
      <Text size={13} weight="medium" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {selfAssign && (
        <Text size={12} numberOfLines={1} tone="muted" style={styles.note}>
          (members pick it)
        </Text>
      )}
      <Icon name="close" size={12} color={N.muted} strokeWidth={2.4} />
    </Pressable>
  );
}

/**
 * Space is taken by `flexShrink` times width: with a name and a note of 100 each and 50 too
 * little, the note loses 45 and the name 5.
 */
const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    maxWidth: '100%',
    minHeight: 34,
    paddingHorizontal: 12,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: N.edge,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
  },
  name: { flexShrink: 1 },
  /** What goes first where there is little room. */
  note: { flexShrink: 9 },
  dot: { width: 9, height: 9, borderRadius: 5 },
});
