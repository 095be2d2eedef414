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

type Placed = { categoryId: string | null; visibility: Gate['visibility']; roleIds: readonly string[] };

/** What changes of a nebula by moving it: it opens to nobody who couldn't see it in the category that it leaves. */
export function movedTo(
  categoryId: string | null,
  nebula: Placed,
  categories: readonly (Gate & { id: string })[],
): { categoryId: string | null; visibility?: 'roles'; roleIds?: string[] } {
  const left = categories.find(({ id }) => id === nebula.categoryId && id !== categoryId);
  if (left?.visibility !== 'roles') return { categoryId };
  const isOwn = (id: string) => nebula.visibility === 'everyone' || nebula.roleIds.includes(id);
  return { categoryId, visibility: 'roles', roleIds: (left.roleIds ?? []).filter(isOwn) };
}
