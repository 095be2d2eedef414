import { api } from '@/core/api';
import { chatAt } from '@/core/stores/chats';
import { change } from '@/core/unsaved';

/** Without a name, a group is called by its members. */
export const renameGroup = (id: string, name: string | null) =>
  change(chatAt(id), { name }, () => api.renameGroup(id, name));
