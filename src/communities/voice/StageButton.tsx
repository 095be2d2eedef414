/*
 * Draws one button of the stage: a coloured disc with an icon and, unless `wide` is set, a short
 * label below. `kind` chooses the colours from KINDS, but also the strength of the haptic, the
 * width and the look when disabled, so a new kind has to be thought through in each of these
 * places.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { haptic } from '@/core/device/haptic';
import { hexA } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { largestLabels } from '@/ui/layout';
import { N } from '@/ui/night/palette';

/**
 * An undefined label colour leaves the text in its own `ink2` tone.
 */
const KINDS = {
  plain: { fill: N.raised, icon: N.ink, label: undefined },
  amber: { fill: hexA(N.amber, 0.14), icon: N.amber, label: N.amber },
  red: { fill: N.red, icon: '#FFFFFF', label: N.redText },
  /** Still to come. */
  dashed: { fill: N.card, icon: N.dim, label: N.dim },
};

type Props = {
  icon: IconName;
  /** What stands below it on a phone. */
  label: string;
  /** What a screen reader says. */
  name: string;
  /**
   * Without it, a press still gives the haptic, and nothing follows. Only `disabled` stops the
   * press itself.
   */
  onPress?: () => void;
  disabled?: boolean;
  kind?: keyof typeof KINDS;
  wide: boolean;
};

export function StageButton({ icon, label, name, onPress, disabled, kind = 'plain', wide }: Props) {
  const { width } = useWindowDimensions();
  const colors = KINDS[kind];
  function press() {
    if (kind === 'red') haptic.medium();
    else haptic.light();
    onPress?.();
  }
  // A disabled button fades to half, except a dashed one, whose colours are dim already.
  // Compositing it offscreen fades disc and icon as one picture, not each for itself.
  return (
    <Pressable
      needsOffscreenAlphaCompositing={disabled}
      accessibilityRole="button"
      accessibilityLabel={name}
      disabled={disabled}
      onPress={press}
      style={({ pressed }) => [
        styles.button,
        wide && (kind === 'red' ? styles.widest : styles.wide),
        { opacity: disabled && kind !== 'dashed' ? 0.5 : pressed ? 0.75 : 1 },
      ]}
    >
      <View
        style={[
          styles.disc,
          wide && styles.wideDisc,
          { backgroundColor: colors.fill },
          kind === 'dashed' && styles.dashed,
        ]}
      >
        <Icon name={icon} size={22} color={colors.icon} />
      </View>
      {!wide && (
        <Text
          size={11}
          weight="medium"
          tone="ink2"
          numberOfLines={1}
          maxFontSizeMultiplier={largestLabels(width)}
          style={[styles.label, colors.label !== undefined && { color: colors.label }]}
        >
          {label}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The disc fills the button's width. With a radius of 28, a wide one of 56 by 56 is a circle, and
 * the red one of 72 by 56 a pill.
 */
const styles = StyleSheet.create({
  // Six of them share a small phone's width.
  button: { width: 54, flexShrink: 1, alignItems: 'center', gap: 5 },
  wide: { width: 56 },
  widest: { width: 72 },
  disc: {
    width: '100%',
    height: 54,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
  },
  /** It may be a little longer than the disc. */
  label: { marginHorizontal: -8 },
  wideDisc: { height: 56 },
  dashed: { borderWidth: 1, borderStyle: 'dashed', borderColor: N.line2 },
});
