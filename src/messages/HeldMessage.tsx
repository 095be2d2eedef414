import type { ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';
import type { Message } from '@/core/records';
import { isKeyPress, onRightClick } from '@/platform/otherPresses';
import { clockTime, shortBody } from '@/rules';
import type { DisplayRow } from './displayRows';
import { LONG_PRESS_MS } from './longPress';
import { useSurroundings } from './surroundings';

type Props = {
  row: DisplayRow;
  /** As a screen reader names them. */
  sender: string;
  hint: string;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** What is held for a message's actions and, while it isn't sent, pressed to try again. */
export function HeldMessage({ row: { message, outgoing }, sender, hint, style, children }: Props) {
  const { onRetry } = useSurroundings();
  const openActions = useActions(message);
  return (
    <Pressable
      role="group"
      accessibilityLabel={messageLabel(message, sender)}
      accessibilityHint={message.deleted ? undefined : hint}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={openActions}
      onPress={(event) => {
        if (outgoing === 'failed') onRetry(message);
        else if (isKeyPress(event)) openActions();
      }}
      {...onRightClick(openActions)}
      style={style}
    >
      {children}
    </Pressable>
  );
}

/** Opens the message's actions. A deleted one has none. */
export function useActions(message: Message) {
  const { onLongPress } = useSurroundings();
  return () => {
    if (!message.deleted) onLongPress(message);
  };
}

function messageLabel({ deleted, body, createdAt, editedAt }: Message, sender: string) {
  const text = deleted ? 'Message deleted' : shortBody(body) || 'attachment';
  return `${sender}: ${text}, ${clockTime(createdAt)}${editedAt ? ', edited' : ''}`;
}
