/*
 * Draws one row of the forward list, with a tick, a picture, a title and perhaps a subtitle, and
 * the whole row acts as one checkbox. It keeps no state: its parent says whether it is chosen or
 * disabled, and a tap only reports the conversation's id back. The picture depends on the kind of
 * chat and on which ids came with it.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { ForwardTarget } from '@/core/records';
import { Avatar } from '@/ui/avatars';
import { Text, Tick } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { useTheme } from '@/ui/theme';

/**
 * The forward list also takes this as its estimated row size. It is a minimum here, so large text
 * can make a row higher.
 */
export const TARGET_HEIGHT = 56;
const PICTURE = 38;

type Props = {
  target: ForwardTarget;
  isChosen: boolean;
  disabled: boolean;
  onToggle: (id: string) => void;
};

/** A chat that a message can be forwarded to. */
export function ForwardTargetRow({ target, isChosen, disabled, onToggle }: Props) {
  const { c } = useTheme();
  const { conversationId, title, subtitle } = target;
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      accessibilityRole="checkbox"
      aria-checked={isChosen}
      accessibilityLabel={subtitle ? `${title}, ${subtitle}` : title}
      disabled={disabled}
      onPress={() => onToggle(conversationId)}
      style={({ pressed }) => [
        styles.row,
        (isChosen || pressed) && { backgroundColor: isChosen ? c.accentSoft : c.surface },
        disabled && styles.disabled,
      ]}
    >
      <Tick value={isChosen} size={24} radius={8} />
      <TargetPicture target={target} />
      <View style={styles.names}>
        <Text weight="bold" numberOfLines={1}>
          {title}
        </Text>
        {subtitle && (
          <Text tone="muted" size={13} numberOfLines={1}>
            {subtitle}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

function TargetPicture({ target }: { target: ForwardTarget }) {
  const { c } = useTheme();
  const { kind, title, subtitle, userId, avatarVersion, constellationId, color, iconVersion } = target;
  // The kind alone isn't enough. A direct chat without a `userId` falls through to the groups icon
  // at the end, which needs no data of its own.
  if (kind === 'dm' && userId) {
    return <Avatar user={{ id: userId, displayName: title, avatarVersion }} size={PICTURE} />;
  }
  if (kind === 'nebula' && constellationId) {
    // The subtitle goes before the title as the icon's name, and `||` passes over an empty one
    // too. Without a colour it is violet.
    const badge = { id: constellationId, name: subtitle || title, color: color ?? 'violet', iconVersion };
    return <ConstellationIcon c={badge} size={PICTURE} radius={12} />;
  }
  return (
    <View style={[styles.plate, { backgroundColor: c.surface2 }]}>
      <Icon name="groups" size={20} color={c.ink2} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: TARGET_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
  },
  disabled: { opacity: 0.5 },
  names: { flex: 1, minWidth: 0 },
  plate: {
    width: PICTURE,
    height: PICTURE,
    borderRadius: PICTURE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
