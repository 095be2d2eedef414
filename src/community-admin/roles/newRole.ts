import { cx } from '@/core/api';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { can } from '@/core/roles';
import { cxSay, useCx } from '@/core/stores/constellations';
import { addPart, runDetail } from '@/core/stores/runDetail';
import { CUSTOM_ROLES_MAX } from '@/rules/constellations';

const isCustom = ({ kind }: Role) => kind === 'custom';

/** What a role is called until somebody names it. */
export const NEW_ROLE = 'New role';

/** Makes a role with no right that I lack, and tells which one it is. */
export async function newRole(c: ConstellationDetail): Promise<string | null> {
  if (c.roles.filter(isCustom).length >= CUSTOM_ROLES_MAX) {
    cxSay(`Up to ${CUSTOM_ROLES_MAX} roles of your own.`);
    return null;
  }
  const known = new Set(c.roles.map(({ id }) => id));
  const permissions: Role['permissions'] = can(c, 'invite') ? ['invite'] : [];
  const fields = { name: NEW_ROLE, color: 'green' as const, permissions };
  const made = await runDetail(addPart(c, 'roles', fields, () => cx.addRole(c.id, fields)));
  if (!made) return null;
  haptic.success();
  const roles = useCx.getState().details[c.id]?.roles ?? [];
  return roles.find((role) => isCustom(role) && !known.has(role.id))?.id ?? null;
}
