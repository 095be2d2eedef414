/*
 * Creates a group through makeOnce, under a key that is the same in whatever order the people were
 * picked.
 */
import { api } from '@/core/api';
import { lookIn, makeOnce } from '@/core/lostAnswers';
import type { Conversation } from '@/core/records';
import { useStore } from '@/core/stores/store';

export function makeGroup(userIds: string[], name?: string) {
  // Read before the request, so that an older group with the same people and name isn't taken for
  // the new one.
  const known = useStore.getState().conversations;
  const isIt = ({ id, kind, name: itsName, members }: Conversation) =>
    kind === 'group' &&
    !known[id] &&
    (itsName ?? '') === (name ?? '') &&
    members.length === userIds.length &&
    members.every((member) => userIds.includes(member.id));
  return makeOnce(
    ['group', name, ...[...userIds].sort()],
    () => api.createGroup(userIds, name),
    lookIn(api.listConversations, isIt),
  );
}
