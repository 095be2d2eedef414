import type { Conversation } from '@/core/records';
import { BirthdayConfetti } from './BirthdayConfetti';
import { useMarks } from './marks';

/** Celebrates over a direct chat when the other has their birthday. */
export function Birthday({ chat }: { chat: Pick<Conversation, 'id' | 'kind' | 'partner'> }) {
  const { hasBirthday } = useMarks(chat);
  if (!hasBirthday || !chat.partner) return null;
  const { id, displayName } = chat.partner;
  return <BirthdayConfetti key={id} userId={id} name={displayName} />;
}
