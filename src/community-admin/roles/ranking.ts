import { cx } from '@/core/api';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { isSame } from '@/core/keepSame';
import { can, highestFirst } from '@/core/roles';
import { idsOf, newest, putUnder, saveInOrder, without } from '../kit/order';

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

const movableIn = (c: ConstellationDetail) => ranked(c.roles).filter((role) => isMovable(c, role));

/** Shows at once where a role was dropped. All others stay where they are by now: somebody else may be moving them. */
export async function rankRoles(c: ConstellationDetail, ids: string[]): Promise<void> {
  const before = idsOf(ranked(c.roles));
  const dropped = ids.find((id) => isSame(without(id, before), without(id, ids)));
  if (!dropped) return;
  const above = ids.slice(0, ids.indexOf(dropped));
  const roles = (saved: Role[]) => {
    // They share out the places that they have.
    const places = movableIn({ ...newest(c), roles: saved });
    const order = putUnder(above, dropped, idsOf(places));
    return saved.map((role) => ({
      ...role,
      position: places[order.indexOf(role.id)]?.position ?? role.position,
    }));
  };
  await saveInOrder(
    c,
    { roles },
    (now) => idsOf(movableIn(now)),
    (order) => cx.orderRoles(c.id, order),
  );
}
