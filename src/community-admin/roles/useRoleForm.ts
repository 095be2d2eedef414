import { cx } from '@/core/api';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { isSame } from '@/core/keepSame';
import { doSurely } from '@/core/lostAnswers';
import { cxSay, useCx } from '@/core/stores/constellations';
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

const OTHERS_MS = 3000;

let looking: ReturnType<typeof setTimeout> | undefined;

/** Rights are saved together: those of somebody who saves at the same moment take the place of mine. */
function tellIfUndone(cid: string, roleId: string, rights: Partial<Form>) {
  const role = useCx.getState().details[cid]?.roles.find(({ id }) => id === roleId);
  const now = role && formOf(role);
  if (!now || isSame({ ...now, ...rights }, now)) return;
  cxSay(`Somebody else has changed ${role.name}, too. Look whether it may do what you want.`);
}

/** Out here, where the React Compiler lets it be changed. */
function lookSoon(...saved: Parameters<typeof tellIfUndone>) {
  looking = setTimeout(tellIfUndone, OTHERS_MS, ...saved);
}

export function useRoleForm(c: ConstellationDetail, role: Role, onLeaving: (role: Role | null) => void) {
  const saved = formOf(role);
  const { now, edits, edit } = useEdits(saved);
  const { busy, run } = useBusy();
  const name = now.name.trim();
  const leave = () => backOr(`/constellations/${c.id}/settings/roles`);

  /** Only what I have changed: somebody else may be saving the rest. */
  async function save() {
    if (!name) return;
    // Whoever saves again at once has undone it themselves.
    clearTimeout(looking);
    const { name: _, color, mentionable, ...rights } = edits;
    // A newer server may know more of them.
    const others = role.permissions.filter((id) => !isPermission(id));
    const changes = {
      name: 'name' in edits ? name : undefined,
      color,
      mentionable,
      permissions: isSame(rights, {}) ? undefined : [...ALL_PERMISSIONS.filter((id) => now[id]), ...others],
    };
    if (!(await run(() => runDetail(cx.updateRole(c.id, role.id, changes))))) return;
    haptic.success();
    leave();
    lookSoon(c.id, role.id, rights);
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
