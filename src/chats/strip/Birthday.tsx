import type { Conversation } from '@/core/records';
import { useLater } from '@/ui/Later';
import { useMarks } from './marks';

const loadConfetti = () => import('./BirthdayConfetti');

/** Celebrates over a direct chat when the other has their birthday. */
export function Birthday({ chat }: { chat: Pick<Conversation, 'id' | 'kind' | 'partner'> }) {
  const { hasBirthday } = useMarks(chat);
  const { loaded } = useLater(loadConfetti, hasBirthday);
  if (!hasBirthday || !loaded || !chat.partner) return null;
  const { id, displayName } = chat.partner;
  return <loaded.BirthdayConfetti key={id} userId={id} name={displayName} />;
}
