/*
 * Draws the row of chips that narrows a list of constellations by kind, by tag and by whether one
 * may join at once. No filter is held here: the current values come in as props, and a press only
 * reports the wanted change, so the owner must pass the new value back before a chip looks
 * different. Each chip shares one look, filled with amber while its filter is on.
 */
import { Pressable, type PressableProps, StyleSheet } from 'react-native';
import type { ConstellationType } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { ChipRow } from '@/ui/night/Chip';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { chooseKind, kindName } from '../joining/kinds';

type Props = {
  type: ConstellationType | null;
  onType: (type: ConstellationType | null) => void;
  tag: string | null;
  /**
   * Called here with null alone: the tag chip appears once a tag is set and can take it away, but
   * not choose another.
   */
  onTag: (tag: string | null) => void;
  /** Only those that let me in at once. */
  openOnly: boolean;
  onOpenOnly: (on: boolean) => void;
};

export function Filters({ type, onType, tag, onTag, openOnly, onOpenOnly }: Props) {
  const kind = kindName(type);

  async function choose() {
    const chosen = await chooseKind('Kind', type, 'Any kind');
    // A null answer leaves the filter as it was. Any other falsy answer becomes null, which means
    // any kind, so the two must be told apart before the `||`.
    if (chosen !== null) onType(chosen || null);
  }

  return (
    <ChipRow>
      <FilterChip
        label={kind ?? 'Any kind'}
        on={kind !== undefined}
        icon="chevronDown"
        accessibilityLabel={`Kind: ${kind ?? 'any'}. Change`}
        onPress={choose}
      />
      {tag !== null && (
        <FilterChip
          label={`#${tag}`}
          on
          icon="close"
          accessibilityLabel={`Tag ${tag}. Remove`}
          onPress={() => onTag(null)}
        />
      )}
      <FilterChip
        label="Open to join"
        on={openOnly}
        accessibilityRole="switch"
        aria-checked={openOnly}
        onPress={() => onOpenOnly(!openOnly)}
      />
    </ChipRow>
  );
}

type ChipProps = Omit<PressableProps, 'style' | 'children'> & { label: string; on: boolean; icon?: IconName };

/**
 * The order of the props matters. Whatever the caller hands on in `press` comes after the
 * defaults, so "Open to join" can become a switch and the kind chip can speak a fuller label,
 * while `style` comes last and stays the chip's own.
 */
function FilterChip({ label, on, icon, ...press }: ChipProps) {
  const edge = useStrongEdge();
  const ink = on ? N.amberInk : N.ink;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={{ top: 4, bottom: 4 }}
      {...press}
      style={({ pressed }) => [styles.chip, edge, on && styles.on, pressed && { opacity: 0.85 }]}
    >
      <Text size={14} weight={on ? 'bold' : 'medium'} numberOfLines={1} style={{ color: ink }}>
        {label}
      </Text>
      {icon && <Icon name={icon} size={13} color={ink} strokeWidth={2.4} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 38,
    maxWidth: 240,
    marginTop: 12,
    paddingHorizontal: 14,
    borderRadius: 19,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: 'rgba(18,12,10,0.6)',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  on: { borderColor: N.amber, backgroundColor: N.amber },
});
