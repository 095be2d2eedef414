import { cx } from '@/core/api';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { isSame } from '@/core/keepSame';
import { doSurely } from '@/core/lostAnswers';
import { runDetail } from '@/core/stores/runDetail';
import { ALL_PERMISSIONS, isPermission, type Permission } from '@/rules/constellations';
import { backOr } from '@/ui/backOr';
import { confirm } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { useEdits } from '../kit/useEdits';

type Form = Pick<Role, 'name' | 'color' | 'mentionable'> & Record<Permission, boolean>;

/** Each right is a field of its own: who renames a role gives back none that somebody has just taken from it. */
function formOf({ name, color, mentionable, permissions }: Role): Form {
  const rights = ALL_PERMISSIONS.map((id) => [id, permissions.includes(id)]);
  return { name, color, mentionable: mentionable ?? false, ...Object.fromEntries(rights) };
}

export function useRoleForm(c: ConstellationDetail, role: Role, onLeaving: (role: Role | null) => void) {
  const saved = formOf(role);
  const { now, edit } = useEdits(saved);
  const { busy, run } = useBusy();
  const name = now.name.trim();
  const leave = () => backOr(`/constellations/${c.id}/settings/roles`);

  async function save() {
    if (!name) return;
    // A newer server may know more of them.
    const others = role.permissions.filter((id) => !isPermission(id));
    const permissions = [...ALL_PERMISSIONS.filter((id) => now[id]), ...others];
    const { color, mentionable } = now;
    const looks = role.kind === 'member' ? {} : { color, mentionable };
    if (!(await run(() => runDetail(cx.updateRole(c.id, role.id, { name, permissions, ...looks }))))) return;
    haptic.success();
    leave();
  }

  async function remove() {
    const { memberCount: people } = role;
    const sure = await confirm({
      title: `Delete ${role.name}?`,
      message: `${people} ${people === 1 ? 'person loses' : 'people lose'} this role.`,
      confirmLabel: 'Delete',
      danger: true,
    });
    if (!sure) return;
    onLeaving(role);
    if (await run(() => runDetail(doSurely(() => cx.removeRole(c.id, role.id))))) leave();
    else onLeaving(null);
  }

  return { now, edit, save, remove, busy, isChanged: !isSame(saved, { ...now, name }) };
}
