/*
 * Lays out one person as avatar, name and a line of text, with the caller's buttons at the end.
 * FriendRow and OtherRow both build on it and differ in what they pass. The part that describes
 * the person becomes one button if there is an onPress, and onMenu adds the other ways to open the
 * menu to that same button.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Person, PresenceStatus } from '@/core/records';
import { onRightClick } from '@/platform/buttons';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { LivePill } from '@/ui/LivePill';
import { useWide } from '@/ui/layout';
import { useTheme } from '@/ui/theme';

/**
 * The only action offered to screen readers. That is why onMenu can take the event directly,
 * without asking for the action's name; a second action would need that check.
 */
const MENU = { name: 'longpress', label: 'More options' };

type Props = {
  user: Person;
  /** Stands below the name. */
  line: string;
  /** Only of friends. */
  status?: PresenceStatus;
  mobile?: boolean;
  live?: boolean;
  /**
   * Without it the row is a plain view, and onMenu isn't attached either.
   */
  onPress?: () => void;
  /** Also by right click, menu key and screen reader. */
  onMenu?: () => void;
  /** The buttons lie beside what opens: no screen reader reaches a button within another. */
  children: ReactNode;
};

export function PersonRow({ user, line, status, mobile, live, onPress, onMenu, children }: Props) {
  const { c } = useTheme();
  const wide = useWide();
  // Built once, because it stands either in the Pressable or in the plain view and has to look the
  // same in both.
  const about = (
    <>
      <Avatar user={user} size={48} status={status} mobile={mobile} />
      <View style={styles.lines}>
        <View style={styles.name}>
          <Text weight="bold" numberOfLines={1} style={styles.shrink}>
            {user.displayName}
          </Text>
          {live && <LivePill />}
        </View>
        <Text size={13} tone="muted" numberOfLines={1}>
          {line}
        </Text>
      </View>
    </>
  );
  return (
    <View style={[styles.row, wide && styles.inset]}>
      {onPress ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${user.displayName}, ${line}`}
          {...(onMenu && {
            accessibilityHint: 'Long press for more options',
            accessibilityActions: [MENU],
            onAccessibilityAction: onMenu,
            onLongPress: onMenu,
            delayLongPress: 350,
            ...onRightClick(onMenu),
          })}
          android_ripple={{ color: c.line }}
          onPress={onPress}
          style={({ pressed }) => [
            styles.about,
            wide && styles.aboutInset,
            pressed && { backgroundColor: c.surface },
          ]}
        >
          {about}
        </Pressable>
      ) : (
        <View style={[styles.about, wide && styles.aboutInset]}>{about}</View>
      )}
      {children}
    </View>
  );
}

/**
 * On the right, the wide layout splits the 16 of padding into 8 of margin and 8 of padding, so the
 * buttons keep their distance from the edge. The zero minWidth lets a long name be cut off, where
 * it would otherwise push the buttons out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingRight: 16 },
  inset: { marginHorizontal: 8, paddingRight: 8 },
  about: {
    flex: 1,
    minWidth: 0,
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 16,
    paddingVertical: 8,
  },
  aboutInset: { paddingLeft: 10, borderRadius: 14 },
  lines: { flex: 1, minWidth: 0, gap: 2 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  shrink: { flexShrink: 1 },
});
