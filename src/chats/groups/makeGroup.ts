import { api } from '@/core/api';
import { lookIn, makeOnce } from '@/core/lostAnswers';
import type { Conversation } from '@/core/records';
import { useStore } from '@/core/stores/store';

export function makeGroup(userIds: string[], name?: string) {
  const known = useStore.getState().conversations;
  const isIt = ({ id, kind, members }: Conversation) =>
    kind === 'group' &&
    !known[id] &&
    members.length === userIds.length &&
    members.every((member) => userIds.includes(member.id));
  return makeOnce(
    ['group', name, ...userIds],
    () => api.createGroup(userIds, name),
    lookIn(api.listConversations, isIt),
  );
}
