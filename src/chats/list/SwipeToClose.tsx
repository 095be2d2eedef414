import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import type { Conversation } from '@/core/records';
import { hasTouchScreen } from '@/platform/touchScreen';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { SwipeArea, SwipeRow } from '@/ui/SwipeRow';
import { useTheme } from '@/ui/theme';
import { closeChat } from '../closeChat';

const PANEL_WIDTH = 96;

/** Around rows of chats that can be closed by a finger. */
export const SwipesToClose = ({ children }: { children: ReactNode }) => (
  <SwipeArea reveal={PANEL_WIDTH} follow={1 / 1.5} far={72} enabled={hasTouchScreen}>
    {children}
  </SwipeArea>
);

/** Dragged to the left, a row uncovers "Close", and closes its chat when it's let go far enough out. */
export function SwipeToClose({ chat, children }: { chat: Conversation; children: ReactNode }) {
  const { c } = useTheme();
  return (
    <SwipeRow
      id={chat.id}
      contentStyle={{ backgroundColor: c.bg }}
      uncovered={(shift) => <ClosePanel shift={shift} />}
      onFar={() => closeChat(chat)}
    >
      {children}
    </SwipeRow>
  );
}

/** For eyes only: a menu closes chats, too. */
function ClosePanel({ shift }: { shift: SharedValue<number> }) {
  const { c } = useTheme();
  const fade = useAnimatedStyle(() => {
    const part = Math.min(1, -shift.get() / PANEL_WIDTH);
    return { opacity: part < 0.5 ? part * 1.6 : 0.6 + part * 0.4 };
  });
  return (
    <Animated.View aria-hidden style={[styles.panel, { backgroundColor: c.surface2 }, fade]}>
      <Icon name="close" size={22} color={c.ink2} />
      <Text size={13} weight="bold" tone="ink2">
        Close
      </Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    width: PANEL_WIDTH,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
});
