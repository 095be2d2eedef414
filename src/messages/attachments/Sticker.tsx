/*
 * Draws a sticker whole, without a ground behind it, at the size worked out from its stored
 * dimensions.
 */
import { Pressable } from 'react-native';
import { LONG_PRESS_MS } from '../longPress';
import type { AttachmentProps } from './attachmentProps';
import { Photo } from './Photo';
import { stickerSize } from './sizes';

export function Sticker({ conversationId, attachment, onLongPress }: AttachmentProps) {
  // There is no onPress: only a hold does something, so the keyboard's focus passes it by.
  return (
    <Pressable tabIndex={-1} delayLongPress={LONG_PRESS_MS} onLongPress={onLongPress}>
      <Photo
        conversationId={conversationId}
        photo={attachment}
        variant="full"
        fit="contain"
        label="Sticker"
        style={stickerSize(attachment)}
      />
    </Pressable>
  );
}
