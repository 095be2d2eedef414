/*
 * Draws framed cards and the rows that go in them. A row builds its content once, then puts it in
 * a plain View or in a button, depending on whether it has `onPress`. The card clips what it holds
 * to its round corners, so a row's own background can run to the edge.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '../controls';
import { Icon, type IconName } from '../Icon';
import { N } from './palette';
import { useStrongEdge } from './useStrongEdge';

export function Card({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  // The edge comes after the card's own border and before `style`, so a caller can override both.
  const edge = useStrongEdge();
  return <View style={[styles.card, edge, style]}>{children}</View>;
}

type RowProps = {
  icon?: ReactNode;
  label: string;
  /** At the end of the row. */
  detail?: ReactNode;
  onPress?: () => void;
  danger?: boolean;
  /** Opens something further. */
  chevron?: boolean;
  /** No line beneath. */
  last?: boolean;
  height?: number;
  right?: ReactNode;
  /** Beneath the label. */
  sub?: string;
  accessibilityLabel?: string;
  disabled?: boolean;
  bg?: string;
};

export function Row({
  icon,
  label,
  detail,
  onPress,
  danger,
  chevron,
  last,
  height = 50,
  right,
  sub,
  accessibilityLabel,
  disabled,
  bg = 'transparent',
}: RowProps) {
  // 48 is the least height: 40 becomes 48, while the default 50 stays. As it is a minimum, large
  // text or a `sub` can still make the row taller.
  const look = [styles.row, { minHeight: Math.max(48, height) }, !last && styles.divided];
  // Applies to plain rows too, although only the pressable one has something to switch off.
  const dim = disabled && { opacity: 0.45 };
  // A `detail` given as a string gets the muted look of `RowDetail`, while other nodes are drawn
  // as they are and bring their own style.
  const content = (
    <>
      {icon}
      <View style={styles.texts}>
        <View style={detail === undefined ? undefined : styles.line}>
          <Text size={15} weight={danger ? 'bold' : 'regular'} tone={danger ? 'danger' : 'ink'}>
            {label}
          </Text>
          {typeof detail === 'string' ? <RowDetail>{detail}</RowDetail> : detail}
        </View>
        {sub !== undefined && (
          <Text size={12} tone="muted">
            {sub}
          </Text>
        )}
      </View>
      {right}
      {chevron && <Icon name="chevronRight" size={16} color={N.faint} strokeWidth={2.2} />}
    </>
  );
  // Without a handler there is no button role, and `accessibilityLabel` goes unused.
  if (!onPress) return <View style={[look, dim, { backgroundColor: bg }]}>{content}</View>;
  // Offscreen compositing fades the row as one picture, so at 0.45 opacity its overlapping parts
  // don't show through each other.
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      disabled={disabled}
      android_ripple={{ color: N.line2 }}
      onPress={onPress}
      style={({ pressed }) => [look, dim, { backgroundColor: pressed ? N.card2 : bg }]}
    >
      {content}
    </Pressable>
  );
}

export const RowDetail = ({ children }: { children: string }) => (
  <Text size={13} tone="muted" style={styles.detail}>
    {children}
  </Text>
);

/**
 * Sets only the box behind the child. The child picks its own colour, which is why `BoxedIcon`
 * hands `danger` to the box and also uses it for the icon.
 */
export function IconBox({ children, danger }: { children: ReactNode; danger?: boolean }) {
  return (
    <View style={[styles.box, { backgroundColor: danger ? 'rgba(211,58,44,0.18)' : N.line2 }]}>
      {children}
    </View>
  );
}

export const BoxedIcon = ({ name, danger }: { name: IconName; danger?: boolean }) => (
  <IconBox danger={danger}>
    <Icon name={name} size={18} color={danger ? N.redText : N.ink2} />
  </IconBox>
);

const styles = StyleSheet.create({
  card: {
    borderRadius: 18,
    backgroundColor: N.card,
    borderWidth: 1,
    borderColor: N.line2,
    overflow: 'hidden',
  },
  row: { paddingHorizontal: 14, flexDirection: 'row', alignItems: 'center', gap: 12 },
  divided: { borderBottomWidth: 1, borderBottomColor: N.line },
  texts: { flex: 1, minWidth: 0, paddingVertical: 8 },
  // In large text, the detail goes below the label.
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  detail: { maxWidth: '100%' },
  box: { width: 32, height: 32, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
});
