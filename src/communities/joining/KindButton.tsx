/*
 * Shows the chosen kind of a constellation as a button and opens a choice of kinds when pressed.
 * The kind itself belongs to the caller, who hears of a new one through `onChange`.
 */
import { Pressable, StyleSheet } from 'react-native';
import type { ConstellationType } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { chooseKind, kindName } from './kinds';

/**
 * `type` is null until a kind is picked. `onChange` never gets null, so a kind can be changed here
 * but not cleared.
 */
type Props = { type: ConstellationType | null; onChange: (type: ConstellationType) => void };

/** What the directory lists a constellation as. */
export function KindButton({ type, onChange }: Props) {
  const edge = useStrongEdge();
  const kind = kindName(type);

  async function choose() {
    // Comes back empty when nothing was chosen, and then the former kind stays.
    const chosen = await chooseKind('What kind is it?', type);
    if (chosen) onChange(chosen);
  }

  // The amber border has to come after `edge` in the list: later styles win, and a missing kind
  // should stand out.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={kind ? `Kind: ${kind}. Change` : 'Pick a kind'}
      onPress={choose}
      style={({ pressed }) => [
        styles.kind,
        edge,
        !kind && { borderColor: N.amber },
        pressed && { opacity: 0.8 },
      ]}
    >
      <Text size={15} weight="medium" tone={kind ? 'ink' : 'accent'} style={styles.name}>
        {kind ? `Kind: ${kind}` : 'Pick a kind'}
      </Text>
      <Icon name="chevronDown" size={16} color={kind ? N.muted : N.amber} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  kind: {
    minHeight: 48,
    paddingHorizontal: 14,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.edge,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  name: { flexGrow: 1, flexShrink: 1 },
});
