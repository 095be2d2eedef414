import { useStore } from '@/core/stores/store';
import { useListNow } from '@/ui/clocks';

/** The time for what tells of one chat. It ticks more often while somebody types there. */
export function useChatNow(chatId: string) {
  const marks = useStore((s) => s.typing[chatId]);
  return useListNow(marks ? { [chatId]: marks } : {});
}
