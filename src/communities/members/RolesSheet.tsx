import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { cx } from '@/core/api';
import type { ConstellationDetail, ConstellationMember, Role } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { wholeNameIn } from '@/core/memberNames';
import { highestFirst, isGiven, roleColor } from '@/core/roles';
import { runDetail } from '@/core/stores/runDetail';
import { Text } from '@/ui/controls';
import { Tick } from '@/ui/controls/Tick';
import { NightButton } from '@/ui/night/NightButton';
import { NightModal } from '@/ui/night/NightModal';
import { useBusy } from '@/ui/useBusy';
import { SheetContent } from '../joining/SheetContent';

type Props = { c: ConstellationDetail; m: ConstellationMember; onClose: () => void };

/** Which roles a member has. Only what I switch here is changed, whatever others do to them meanwhile. */
export function RolesSheet({ c, m, onClose }: Props) {
  const [switched, setSwitched] = useState<Readonly<Record<string, boolean>>>({});
  const { busy, run } = useBusy();
  const title = `${wholeNameIn(c, m.user)}'s roles`;
  const roles = c.roles.filter(isGiven).sort(highestFirst);
  const isHeld = ({ id }: Role) => switched[id] ?? m.roleIds.includes(id);

  async function save() {
    const roleIds = roles.filter(isHeld).map(({ id }) => id);
    if (!(await run(() => runDetail(cx.setMemberRoles(c.id, m.user.id, roleIds))))) return;
    haptic.success();
    onClose();
  }

  return (
    <NightModal
      unsaved={roles.some((role) => isHeld(role) !== m.roleIds.includes(role.id))}
      fit
      top={150}
      accessibilityLabel={title}
      onClose={onClose}
      footer={<NightButton label="Save roles" height={50} busy={busy} onPress={save} />}
    >
      <SheetContent gap={14}>
        <Text display size={20} accessibilityRole="header" numberOfLines={2}>
          {title}
        </Text>
        {roles.length === 0 && (
          <Text size={14} tone="muted">
            No roles yet. Add them in Settings › Roles.
          </Text>
        )}
        <View>
          {roles.map((role) => (
            <RoleRow
              key={role.id}
              role={role}
              value={isHeld(role)}
              disabled={!c.me.owner && role.position >= c.me.rank}
              onChange={(value) => setSwitched({ ...switched, [role.id]: value })}
            />
          ))}
        </View>
      </SheetContent>
    </NightModal>
  );
}

type RowProps = { role: Role; value: boolean; disabled: boolean; onChange: (value: boolean) => void };

function RoleRow({ role, value, disabled, onChange }: RowProps) {
  const color = roleColor(role);
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      accessibilityRole="checkbox"
      accessibilityLabel={disabled ? `${role.name}, above you` : role.name}
      aria-checked={value}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => {
        haptic.select();
        onChange(!value);
      }}
      style={({ pressed }) => [styles.row, disabled && styles.dim, pressed && { opacity: 0.7 }]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text size={15} weight="medium" numberOfLines={1} style={[styles.name, { color }]}>
        {role.name}
      </Text>
      <Tick value={value} size={22} radius={6} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12 },
  dim: { opacity: 0.45 },
  dot: { width: 12, height: 12, borderRadius: 6 },
  name: { flex: 1, minWidth: 0 },
});
