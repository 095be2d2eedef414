import { type ReactNode, useRef } from 'react';
import { Pressable, type StyleProp, type View, type ViewStyle } from 'react-native';
import type { Message } from '@/core/records';
import { isKeyPress, onRightClick } from '@/platform/buttons';
import { clockTime, goneText, shortBody } from '@/rules';
import type { DisplayRow } from './displayRows';
import { LONG_PRESS_MS } from './longPress';
import { useSurroundings } from './surroundings';

type Props = {
  row: DisplayRow;
  /** As a screen reader names them. */
  sender: string;
  hint: string;
  style: StyleProp<ViewStyle>;
  /** Given what opens the message's actions, for the parts that take presses themselves. */
  children: (onLongPress: () => void) => ReactNode;
};

/** Where a jump to a message leads the keyboard. */
export const placeOfMessage = (id: string) => `message-${id}`;

/** What is held for a message's actions and, while it isn't sent, pressed to try again. */
export function HeldMessage({ row: { message, outgoing }, sender, hint, style, children }: Props) {
  const { onRetry } = useSurroundings();
  const [view, openActions] = useActions(message);
  return (
    <Pressable
      ref={view}
      nativeID={placeOfMessage(message.id)}
      role="group"
      needsOffscreenAlphaCompositing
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
      {children(openActions)}
    </Pressable>
  );
}

function useActions(message: Message) {
  const { onLongPress } = useSurroundings();
  const view = useRef<View>(null);
  // A deleted one has none.
  const openActions = () => {
    if (!message.deleted) onLongPress(message, view.current);
  };
  return [view, openActions] as const;
}

function messageLabel(message: Message, sender: string) {
  const { deleted, body, createdAt, editedAt } = message;
  const text = deleted ? goneText(message) : shortBody(body) || 'attachment';
  return `${sender}: ${text}, ${clockTime(createdAt)}${editedAt ? ', edited' : ''}`;
}
