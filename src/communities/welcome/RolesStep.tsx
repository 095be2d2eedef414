/*
 * Lets me pick among the roles that the welcome offers, as a row of chips that wraps. It keeps no
 * state: the picks come from the sheet, a press hands back a new list, and the chips and the line
 * about opened nebulas are drawn again from that. Nothing is sent from here; the sheet sends the
 * picks with its last step.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { toggled } from '@/core/toggled';
import { chosenButton } from '@/platform/buttons';
import { hexA, isRoleColor, ROLE_COLORS } from '@/rules';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { rolesToPick } from './welcome';
import { YoullSee } from './YoullSee';

/**
 * Picks are role ids, and onPick takes the whole new list, not just the role that was pressed.
 */
type Props = { c: ConstellationDetail; picks: string[]; onPick: (picks: string[]) => void };

export function RolesStep({ c, picks, onPick }: Props) {
  const edge = useStrongEdge();
  function toggle(id: string) {
    haptic.select();
    onPick(toggled(picks, id));
  }
  return (
    <>
      <Text size={14} tone="ink2">
        Pick any. You get the role, so people know. Change it any time.
      </Text>
      <View style={styles.chips}>
        {rolesToPick(c).map(({ id, name, color }) => {
          const on = picks.includes(id);
          // A colour that isn't in the table falls back to gray, so the lookup finds an entry.
          const { dot } = ROLE_COLORS[isRoleColor(color) ? color : 'gray'];
          // Later styles win: the role's colour has to come after the edge, or a chosen chip would
          // keep the plain border.
          return (
            <Pressable
              key={id}
              accessibilityRole="button"
              {...chosenButton(on)}
              onPress={() => toggle(id)}
              style={({ pressed }) => [
                styles.chip,
                edge,
                on && { borderColor: dot, backgroundColor: hexA(dot, 0.22) },
                pressed && { opacity: 0.8 },
              ]}
            >
              <View style={[styles.dot, { backgroundColor: dot }]} />
              <Text size={14} weight="medium" tone="ink2" style={[styles.name, on && styles.chosen]}>
                {name}
              </Text>
            </Pressable>
          );
        })}
      </View>
      {Object.keys(c.unlocks).length > 0 && <YoullSee c={c} picks={picks} />}
    </>
  );
}

/**
 * A chip is at most as wide as the row and its name may shrink, so that a long one stays inside.
 */
const styles = StyleSheet.create({
  chosen: { color: '#fff' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 44,
    maxWidth: '100%',
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderRadius: 22,
    borderWidth: 1.5,
    borderColor: N.edge,
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { flexShrink: 1 },
});
