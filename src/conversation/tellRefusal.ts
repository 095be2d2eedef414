import { cxSay, isNebulaChat } from '@/core/stores/constellations';
import { inform } from '@/ui/overlays';

/** Says that something in a chat was refused: by a dialog on the day side, in passing on the night side. */
export async function tellRefusal(chatId: string, title: string, reason: string): Promise<void> {
  if (isNebulaChat(chatId)) cxSay(reason);
  else await inform(title, reason);
}
