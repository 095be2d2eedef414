import { StyleSheet, View } from 'react-native';
import type { SessionUser } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { openEditProfile, openProfile } from '@/navigation';
import { dotFor, STATUS_LABEL } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Button, Opener, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';

/** Who I am here, and how others see me now. */
export function MyCard({ user }: { user: SessionUser }) {
  const { c } = useTheme();
  const status = useStore((s) => s.myStatus?.status ?? 'online');
  const { id, username, displayName } = user;
  return (
    <View style={styles.group}>
      <Opener
        label={`${displayName}, @${username}. Edit profile`}
        onPress={openEditProfile}
        style={[styles.card, { backgroundColor: c.surface }]}
      >
        <Avatar user={user} size={56} status={dotFor(status)} ring={c.surface} />
        <View style={styles.names}>
          <Text size={18} weight="bold" numberOfLines={1}>
            {displayName}
          </Text>
          <Text size={14} tone="muted">
            @{username} · {STATUS_LABEL[status]}
          </Text>
        </View>
        <Text size={15} weight="bold" tone="accent">
          Edit
        </Text>
      </Opener>
      <Button
        compact
        kind="ghost"
        icon="eye"
        label="View my profile"
        onPress={() => openProfile(id)}
        style={[styles.view, { borderColor: c.fieldLine }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  group: { paddingHorizontal: 16, gap: 10 },
  card: { flexDirection: 'row', alignItems: 'center', gap: 14, padding: 16, borderRadius: 18 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  view: { borderWidth: 1 },
});
