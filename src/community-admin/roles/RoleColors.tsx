/*
 * Shows the colors a role can have as round radio buttons and reports the pressed one through
 * onChange. It keeps no state: the check mark follows value, so the caller has to pass the new
 * color back in for it to move.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { Role } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { ROLE_COLOR_CHOICES, ROLE_COLORS } from '@/rules';
import { Icon } from '@/ui/Icon';
import { N } from '@/ui/night/palette';
import { Section } from '../kit/Section';

type Props = { value: Role['color']; onChange: (color: Role['color']) => void; disabled: boolean };

/**
 * When disabled, the row is dimmed as a whole and every swatch refuses presses, yet the current
 * color keeps its check mark.
 */
export const RoleColors = ({ value, onChange, disabled }: Props) => (
  <Section oneOf title="Color">
    <View style={[styles.row, disabled && { opacity: 0.45 }]}>
      {ROLE_COLOR_CHOICES.map((color) => (
        <Pressable
          key={color}
          accessibilityRole="radio"
          accessibilityLabel={ROLE_COLORS[color].name}
          aria-checked={color === value}
          disabled={disabled}
          onPress={() => {
            haptic.select();
            // Also called for the color that is already chosen.
            onChange(color);
          }}
          style={({ pressed }) => [
            styles.swatch,
            { backgroundColor: ROLE_COLORS[color].dark },
            pressed && { opacity: 0.8 },
          ]}
        >
          {color === value && <Icon name="check" size={20} color={N.bg} strokeWidth={3} />}
        </Pressable>
      ))}
    </View>
  </Section>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  swatch: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
});
