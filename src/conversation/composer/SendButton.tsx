/*
 * Draws the round button that sends a message or saves an edit. It decides only its looks, its
 * spoken label and its gestures; what a press or a hold does comes from the caller.
 */
import { Pressable, type PressableProps, StyleSheet } from 'react-native';
import { keepFocus, onRightClick } from '@/platform/buttons';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

type Props = {
  /**
   * Changes only the icon and the spoken label; the caller's `onPress` has to tell an edit from a
   * message.
   */
  editing: boolean;
  /** There is nothing to send yet. */
  empty: boolean;
  disabled?: boolean;
  onPress: PressableProps['onPress'];
  /**
   * Runs on a long press and is also given to `onRightClick`.
   */
  onHold?: () => void;
  /** A hold sends it later. */
  canWait?: boolean;
};

const HOLD_MS = 450;

/**
 * `empty` only changes the colours: a press still reaches `onPress`, which has to cope with
 * nothing to send. For the opacity, `disabled` (0.5) wins over a press (0.85).
 */
export function SendButton({ editing, empty, disabled = false, onPress, onHold, canWait }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      {...keepFocus}
      accessibilityRole="button"
      accessibilityLabel={editing ? 'Save edit' : 'Send'}
      accessibilityHint={onHold && canWait ? 'Hold to send it later' : undefined}
      disabled={disabled}
      delayLongPress={HOLD_MS}
      onPress={onPress}
      onLongPress={onHold}
      {...(onHold && onRightClick(onHold))}
      hitSlop={4}
      needsOffscreenAlphaCompositing={disabled}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: empty ? c.surface2 : c.accent, opacity: disabled ? 0.5 : pressed ? 0.85 : 1 },
      ]}
    >
      <Icon name={editing ? 'check' : 'send'} size={22} color={empty ? c.ink2 : c.accentInk} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    borderRadius: 22,
    marginLeft: 6,
    marginRight: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
