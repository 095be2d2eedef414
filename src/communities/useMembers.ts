import { useShallow } from 'zustand/react/shallow';
import { roleIdsOf } from '@/core/roles';
import { useCx } from '@/core/stores/constellations';

const NOBODY = { members: [] };

/** What the rows of a list need to know of the members. Other changes of the constellation don't draw them again. */
export const useMembers = (cid: string, meId: string) => ({
  members: useCx(useShallow(({ details }) => details[cid]?.members.map(({ user }) => user) ?? [])),
  myRoleIds: useCx(({ details }) => roleIdsOf(details[cid] ?? NOBODY, meId)),
});
