/*
 * Draws the button that finishes an editor, in the accent colour when it can be used and muted
 * when not. HeaderPill takes any label and can show work in progress; DoneButton is the same with
 * a fixed label.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

type Props = {
  label: string;
  /** There is something to do it with. */
  ok: boolean;
  /**
   * Blocks presses and dims the pill but leaves its colour, so it still looks like the action that
   * was pressed.
   */
  busy?: boolean;
  onPress: () => void;
};

/** What ends an editor, at the end of its header. */
export function HeaderPill({ label, ok, busy = false, onPress }: Props) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      aria-busy={busy}
      disabled={!ok || busy}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        { backgroundColor: ok ? c.accent : c.surface, opacity: busy ? 0.6 : pressed ? 0.85 : 1 },
      ]}
    >
      <Text size={15} weight="bold" tone={ok ? 'accentInk' : 'muted'}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * Leaves out label, so the spread below can't replace "Done".
 */
type DoneProps = Pick<Props, 'ok' | 'onPress'>;

export const DoneButton = (props: DoneProps) => <HeaderPill label="Done" {...props} />;

const styles = StyleSheet.create({
  pill: { minHeight: 40, borderRadius: 20, paddingHorizontal: 18, marginRight: 12, justifyContent: 'center' },
});
