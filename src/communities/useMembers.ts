import { useShallow } from 'zustand/react/shallow';
import { useCx } from '@/core/stores/constellations';

const NOBODY: string[] = [];

/** What the rows of a list need to know of the members. Other changes of the constellation don't draw them again. */
export const useMembers = (cid: string, meId: string) => ({
  members: useCx(useShallow(({ details }) => details[cid]?.members.map(({ user }) => user) ?? [])),
  myRoleIds: useCx(
    ({ details }) => details[cid]?.members.find(({ user }) => user.id === meId)?.roleIds ?? NOBODY,
  ),
});
