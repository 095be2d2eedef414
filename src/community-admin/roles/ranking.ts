import { cx } from '@/core/api';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { can, highestFirst } from '@/core/roles';
import { constellationAt, reloadDetail } from '@/core/stores/constellationDetails';
import { useCx } from '@/core/stores/constellations';
import { runDetail } from '@/core/stores/runDetail';
import { change } from '@/core/unsaved';

type Rights = Pick<ConstellationDetail, 'me'>;

export const ranked = (roles: readonly Role[]) => [...roles].sort(highestFirst);

/** Only the owner, and who may manage roles, changes a role, and only one below their own. */
export const mayChange = (c: Rights, { kind, position }: Pick<Role, 'kind' | 'position'>) =>
  kind !== 'owner' && can(c, 'manageRoles') && (c.me.owner || position < c.me.rank);

export const isMovable = (c: Rights, role: Role) => role.kind !== 'member' && mayChange(c, role);

/** Whether members give it to themselves: as they're welcomed, or by what they answer. */
export const isPicked = ({ onboarding }: Pick<ConstellationDetail, 'onboarding'>, { id, selfAssign }: Role) =>
  selfAssign ||
  (!!onboarding?.enabled &&
    onboarding.questions.some(({ answers }) => answers.some(({ roleIds }) => roleIds.includes(id))));

/** Ranks the roles that I may move in a new order, which shows at once. All others keep their places. */
export async function rankRoles(cid: string, ids: string[]): Promise<void> {
  const c = useCx.getState().details[cid];
  if (!c) return;
  const places = ranked(c.roles).filter((role) => isMovable(c, role));
  const order = ids.filter((id) => places.some((role) => role.id === id));
  const positionOf = new Map(order.map((id, at) => [id, places[at]?.position]));
  const roles = (held: Role[]) =>
    held.map((role) => ({ ...role, position: positionOf.get(role.id) ?? role.position }));
  const isSaved = await runDetail(change(constellationAt(cid), { roles }, () => cx.orderRoles(cid, order)));
  if (!isSaved) reloadDetail(cid);
}
