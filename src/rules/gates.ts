/** Who may see a nebula or a category; "roles" without any role shuts out everybody but managers. */
export type Gate = { visibility: 'everyone' | 'roles'; roleIds?: readonly string[] | null };

export const gateOpen = (gate: Gate | null | undefined, myRoleIds: ReadonlySet<string>) =>
  gate?.visibility !== 'roles' || !!gate.roleIds?.some((id) => myRoleIds.has(id));

/** Both the nebula's own gate and its category's must let the member in. */
export const canSeeNebula = (
  manages: boolean,
  myRoleIds: ReadonlySet<string>,
  nebula: Gate | null | undefined,
  category: Gate | null | undefined,
) => manages || (gateOpen(category, myRoleIds) && gateOpen(nebula, myRoleIds));
