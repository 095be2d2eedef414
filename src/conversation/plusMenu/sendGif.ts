import { api } from '@/core/api';
import type { Message } from '@/core/records';
import { endReply, writingIn } from '@/core/stores/writing';
import { sendWithoutEcho } from '../sendWithoutEcho';
import { pickGif } from './sheets';

/** Lets the user pick a GIF or a sticker, and sends it. It answers what the next message would have answered. */
export async function sendGif(chatId: string): Promise<void> {
  const chosen = await pickGif();
  if (!chosen) return;
  const { reply } = writingIn(chatId);
  const isGif = 'gif' in chosen;
  const isIt = ({ gif, attachments }: Message) =>
    isGif ? gif?.id === chosen.gif.id : attachments.some(({ sticker }) => sticker);
  const wish = [isGif ? chosen.gif.id : chosen.sticker.id, reply?.id];
  await sendWithoutEcho(chatId, `Couldn't send the ${isGif ? 'GIF' : 'sticker'}`, wish, isIt, async () => {
    const result = await (isGif
      ? api.sendGif(chatId, chosen.gif.id, reply?.id)
      : api.sendSticker(chosen.sticker.id, chatId, reply?.id));
    endReply(chatId, reply);
    return result;
  });
}
