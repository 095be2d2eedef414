import { firstName } from '@/core/format';
import type { Conversation } from '@/core/records';

export const partnerName = ({ partner }: Pick<Conversation, 'partner'>) =>
  firstName(partner?.displayName ?? '', partner?.username);
