import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import type { Conversation } from '@/core/records';
import { skipTab } from '@/platform/skipTab';
import { hasTouchScreen } from '@/platform/touchScreen';
import { chatTitle } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { closeChat } from '../chatActions';

const PANEL_WIDTH = 96;
const OPENS_AT = 72;

/** Dragged to the left, a row uncovers "Close", and closes its chat when it's let go far enough out. */
export function SwipeToClose({ chat, children }: { chat: Conversation; children: ReactNode }) {
  const { c } = useTheme();
  const [isOpen, setIsOpen] = useState(false);
  const panel = (shown: SharedValue<number>, _moved: SharedValue<number>, row: SwipeableMethods) => (
    <ClosePanel
      shown={shown}
      label={`Close chat, ${chatTitle(chat)}`}
      isOpen={isOpen}
      onPress={() => {
        row.close();
        closeChat(chat);
      }}
    />
  );
  return (
    <Swipeable
      enabled={hasTouchScreen}
      friction={1.5}
      rightThreshold={OPENS_AT}
      overshootRight={false}
      renderRightActions={panel}
      onSwipeableWillOpen={() => {
        setIsOpen(true);
        closeChat(chat);
      }}
      onSwipeableClose={() => setIsOpen(false)}
      childrenContainerStyle={{ backgroundColor: c.bg }}
    >
      {children}
    </Swipeable>
  );
}

type PanelProps = { shown: SharedValue<number>; label: string; isOpen: boolean; onPress: () => void };

function ClosePanel({ shown, label, isOpen, onPress }: PanelProps) {
  const { c } = useTheme();
  const fade = useAnimatedStyle(() => {
    const part = Math.min(1, Math.max(0, shown.get()));
    return { opacity: part < 0.5 ? part * 1.6 : 0.6 + part * 0.4 };
  });
  return (
    // Beneath a row that lies over it, it's there for nobody.
    <Animated.View aria-hidden={!isOpen} style={fade}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label}
        {...skipTab}
        onPress={onPress}
        style={[styles.panel, { backgroundColor: c.surface2 }]}
      >
        <Icon name="close" size={22} color={c.ink2} />
        <Text size={13} weight="bold" tone="ink2">
          Close
        </Text>
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, width: PANEL_WIDTH, alignItems: 'center', justifyContent: 'center', gap: 4 },
});
