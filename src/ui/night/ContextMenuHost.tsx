/*
 * Shows the pending context menu over the whole screen: a dimmed backdrop, a lifted copy of what
 * was pressed, and the menu with its quick reactions and items. The request comes from the
 * `useContextMenu` store, and `placeMenu` works out where everything goes. Each way out leads to
 * the request's `answer`, with the key of the choice, or with null for closing without one. One
 * shared value drives the opening of all three layers.
 */
import { useEffect } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { menuKeys, skipTab } from '@/platform/buttons';
import { useWindowSize } from '@/platform/windowSize';
import { Text } from '../controls';
import { Icon } from '../Icon';
import { Layer } from '../layers';
import { useReduceMotion } from '../motion';
import { ThemeOverride } from '../theme';
import {
  type ContextMenuRequest,
  MENU_ITEM_HEIGHT,
  MENU_REACTIONS_HEIGHT,
  type MenuItem,
  placeMenu,
  type QuickReactions,
  useContextMenu,
} from './contextMenu';
import { N } from './palette';

/** Draws the menu that `openContextMenu` asks for. */
export function ContextMenuHost() {
  // Selecting just `pending` keeps the host from rendering again for other changes in the store.
  const pending = useContextMenu((s) => s.pending);
  if (!pending) return null;
  // The question's id is the key of `Menu`, so a new request mounts a fresh menu, with its own
  // animation and scroll position, instead of reusing the last one. Back answers null, as the
  // backdrop does.
  const { question, answer } = pending;
  return (
    <Layer level="dialogs" modal label="Menu" onBack={() => answer(null)}>
      <ThemeOverride mode="night">
        <Menu key={question.id} menu={question} onAnswer={answer} />
      </ThemeOverride>
    </Layer>
  );
}

/**
 * `onAnswer` takes null for a menu closed without a choice. The parts that offer choices get it as
 * `Choose`, which can only pass a key.
 */
type MenuProps = { menu: ContextMenuRequest; onAnswer: (key: string | null) => void };

function Menu({ menu, onAnswer }: MenuProps) {
  const { width, height } = useWindowSize();
  const insets = useSafeAreaInsets();
  // Worked out at each render from the window and its insets, so a changed window size moves the
  // preview and the menu together.
  const place = placeMenu(menu, { width, height, top: insets.top, bottom: insets.bottom });

  const still = useReduceMotion((s) => s.on);
  // Runs from 0, closed, to 1, open. The styles below read it with `get` on the animation's side,
  // so the opening needs no renders.
  const progress = useSharedValue(0);
  // With reduced motion the duration is 0 and the menu is simply there. There is no closing
  // animation: once nothing is pending, the host draws nothing.
  useEffect(() => {
    progress.set(0);
    progress.set(withTiming(1, { duration: still ? 0 : 180, easing: Easing.out(Easing.cubic) }));
  }, [progress, still]);
  const dimming = useAnimatedStyle(() => ({ opacity: progress.get() }));
  // The preview grows from 1 to 1.03 while the menu grows from 0.94 to 1; halfway they stand at
  // 1.015 and 0.97.
  const lifting = useAnimatedStyle(() => ({ transform: [{ scale: 1 + 0.03 * progress.get() }] }));
  const opening = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ scale: 0.94 + 0.06 * progress.get() }],
  }));

  // Later siblings lie on top, so the backdrop must come first. The preview takes no touches, and
  // a press on it falls through to the backdrop and closes the menu. When `maxHeight` is short,
  // the list shrinks and scrolls while the reactions keep their height.
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, dimming]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Close menu"
          {...skipTab}
          onPress={() => onAnswer(null)}
          style={styles.fill}
        />
      </Animated.View>
      <Animated.View
        pointerEvents="none"
        style={[styles.placed, { left: menu.anchor.x, top: place.preview, width: menu.anchor.w }, lifting]}
      >
        {menu.preview}
      </Animated.View>
      <Animated.View
        role="dialog"
        aria-modal
        accessibilityLabel="Menu"
        {...menuKeys}
        style={[
          styles.placed,
          styles.menu,
          { left: place.left, top: place.top, width: place.width, maxHeight: place.maxHeight },
          opening,
        ]}
      >
        {menu.reactions && <Reactions {...menu.reactions} onChoose={onAnswer} />}
        <ScrollView style={styles.items}>
          <Items items={menu.items} onChoose={onAnswer} />
        </ScrollView>
      </Animated.View>
    </>
  );
}

type Choose = { onChoose: (key: string) => void };

/**
 * Reactions answer through the same function as items, told apart by the `react:` prefix. An item
 * key that starts with it would be taken for a reaction.
 */
const Reactions = ({ emojis, picked, more, onChoose }: QuickReactions & Choose) => (
  <View accessibilityRole="toolbar" accessibilityLabel="Quick reactions" style={styles.reactions}>
    {emojis.map((emoji) => {
      // Changes the look and the spoken label only. The key is the same for adding and removing,
      // so whoever gets the answer has to know which one it means.
      const mine = picked.includes(emoji);
      return (
        <Pressable
          key={emoji}
          accessibilityRole="button"
          accessibilityLabel={mine ? `Remove your ${emoji}` : `React ${emoji}`}
          onPress={() => onChoose(`react:${emoji}`)}
          style={({ pressed }) => [styles.reaction, mine && styles.mine, pressed && styles.pressed]}
        >
          <Text size={22} allowFontScaling={false} style={styles.emoji}>
            {emoji}
          </Text>
        </Pressable>
      );
    })}
    {more && (
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="More reactions"
        onPress={() => onChoose('react:more')}
        style={({ pressed }) => [styles.reaction, styles.more, pressed && styles.pressed]}
      >
        <Icon name="emojiAdd" size={20} color={N.ink2} />
      </Pressable>
    )}
  </View>
);

function Items({ items, onChoose }: { items: MenuItem[] } & Choose) {
  // Everything from the first heading on is tinted, even items without a heading of their own.
  // With headings on the second of three items this is 1, so the last two are tinted. Without
  // headings it is -1, which the check for `>= 0` below keeps from tinting them all.
  const firstSection = items.findIndex((item) => item.section !== undefined);
  return items.map((item, at) => {
    // A line is drawn only between items of one section. The last item needs none, and before a
    // new section the heading brings its own top line, so a second would double it.
    const next = items[at + 1];
    return (
      <View key={item.key} style={firstSection >= 0 && at >= firstSection && { backgroundColor: N.side }}>
        {item.section !== undefined && (
          <View style={styles.section}>
            <Text size={11} weight="bold" accessibilityRole="header" style={styles.heading}>
              {item.section}
            </Text>
          </View>
        )}
        <Item item={item} divided={next !== undefined && next.section === undefined} onChoose={onChoose} />
      </View>
    );
  });
}

function Item({ item, divided, onChoose }: { item: MenuItem; divided: boolean } & Choose) {
  const { key, label, detail, icon, danger, chevron, disabled } = item;
  // The detail is read out after the label unless there is a chevron; then it is only seen. The
  // label takes the free width, and both texts are cut at one line, so a long detail can't make
  // the item taller.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={detail && !chevron ? `${label}, ${detail}` : label}
      disabled={disabled}
      android_ripple={{ color: N.line2 }}
      onPress={() => onChoose(key)}
      style={({ pressed }) => [
        styles.item,
        divided && styles.divided,
        pressed && { backgroundColor: N.card2 },
        disabled && { opacity: 0.45 },
      ]}
    >
      {icon}
      <Text
        size={15}
        weight={danger ? 'bold' : 'regular'}
        numberOfLines={1}
        tone={danger ? 'danger' : 'ink'}
        style={styles.label}
      >
        {label}
      </Text>
      {detail !== undefined && (
        <Text
          size={chevron ? 13 : 12}
          numberOfLines={1}
          tone={chevron ? 'muted' : 'faint'}
          style={{ flexShrink: 1 }}
        >
          {detail}
        </Text>
      )}
      {chevron && <Icon name="chevronRight" size={16} color={N.faint} strokeWidth={2.2} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, cursor: 'auto' },
  backdrop: { backgroundColor: 'rgba(5,3,2,0.62)' },
  placed: { position: 'absolute' },
  menu: {
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card,
    boxShadow: '0 20px 50px rgba(0,0,0,0.6)',
    overflow: 'hidden',
  },
  reactions: {
    height: MENU_REACTIONS_HEIGHT,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: 1,
    borderBottomColor: N.line2,
  },
  reaction: {
    width: 44,
    height: 44,
    // All of them fit on a small phone.
    flexShrink: 1,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  mine: { backgroundColor: N.raised, borderWidth: 1, borderColor: N.amber },
  more: { backgroundColor: N.card2 },
  pressed: { opacity: 0.7 },
  emoji: { lineHeight: 28 },
  items: { flexGrow: 0, flexShrink: 1 },
  section: {
    paddingHorizontal: 16,
    paddingTop: 10,
    paddingBottom: 4,
    borderTopWidth: 1,
    borderTopColor: N.line2,
  },
  heading: { color: N.violetText, textTransform: 'uppercase', letterSpacing: 0.88 },
  item: {
    minHeight: MENU_ITEM_HEIGHT,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: N.line },
  label: { flex: 1, minWidth: 0 },
});
