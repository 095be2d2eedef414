/*
 * Draws one pressable line with a picture, a title and an optional second line. The same row
 * serves as a checkbox, a radio button or a plain button, depending on selected and oneOf. It only
 * shows the state it is given; the caller changes it in onPress.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

type Props = {
  left: ReactNode;
  title: string;
  sub?: string;
  /** Without it, the row isn't chosen but opens something. */
  selected?: boolean;
  /** Choosing it lets go of the one before. */
  oneOf?: boolean;
  onPress: () => void;
};

/** Something that can stand on the board. */
export function Row({ left, title, sub, selected, oneOf, onPress }: Props) {
  const { c } = useTheme();
  // False still means a choice, just one not taken. Testing for truth here would turn unselected
  // rows into plain buttons for screen readers.
  const isChoice = selected !== undefined;
  // The pressed colour comes after the selected one, so a press shows on chosen rows too.
  return (
    <Pressable
      accessibilityRole={isChoice ? (oneOf ? 'radio' : 'checkbox') : 'button'}
      accessibilityLabel={title}
      {...(isChoice && { 'aria-checked': selected })}
      android_ripple={{ color: c.line }}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        selected && { backgroundColor: c.accentSoft },
        pressed && { backgroundColor: c.surface },
      ]}
    >
      {left}
      <View style={styles.texts}>
        <Text weight="bold" numberOfLines={1}>
          {title}
        </Text>
        {sub && (
          <Text size={13} tone={selected ? 'ink2' : 'muted'}>
            {sub}
          </Text>
        )}
      </View>
      {selected && <Icon name="check" size={20} color={c.accentText} />}
    </Pressable>
  );
}

/**
 * With minWidth 0 a long title is cut short instead of pushing the check mark out.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderRadius: 12,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
