/*
 * Draws one row of the user's own games, and the block of name and line that other game rows use
 * too. The row changes no game itself: starring, hiding and removing are callbacks from whoever
 * lists it. The three can be reached by a press, a right click or an accessibility action, and in
 * part by the star button and by swiping. Whether the row is swiped open is kept here, because it
 * decides if a press counts and if the uncovered buttons exist for a screen reader.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import type { GameEntry } from '@/core/constellationRecords';
import { onRightClick, skipTab } from '@/platform/buttons';
import { hasTouchScreen } from '@/platform/touchScreen';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { runChoice } from '@/ui/overlays';
import { useTheme } from '@/ui/theme';
import { GameTile } from './GameTile';
import { gameLabel, gameLine } from './games';
import { StarIcon } from './StarIcon';

/**
 * The row holds no copy of the game, so a change made by a callback shows once a new g comes in.
 */
type Props = {
  g: GameEntry;
  playing: string | null;
  onStar: () => void;
  onHide: () => void;
  onRemove: () => void;
};

/** One of my games. Dragged to the left it uncovers what a press offers too, for those who can't drag. */
export function GameRow({ g, playing, onStar, onHide, onRemove }: Props) {
  const { c } = useTheme();
  const now = useNow(60_000);
  // Set when the opening drag starts, not when it ends. The click that follows a drag in a browser
  // must already find it true, or the menu would open over the uncovered buttons.
  const [isOpen, setIsOpen] = useState(false);
  const { name, favorite, cover } = g;
  // Names what a press would do, not the present state: a favorite offers "Unstar". The callback
  // is the same for both.
  const star = favorite ? 'Unstar' : 'Star';
  // The full set of choices, under the game's name. It is the way to hide or remove where swiping
  // is switched off for want of a touch screen.
  const offerAll = () =>
    runChoice(
      [
        { key: 'star', label: star, icon: 'sparkles', run: onStar },
        { key: 'hide', label: 'Hide', icon: 'eyeOff', run: onHide },
        { key: 'remove', label: 'Remove', icon: 'trash', danger: true, run: onRemove },
      ],
      name,
    );
  // The swipe component also passes two animated values, which aren't needed, as the buttons stay
  // still while the row slides off them.
  const uncovered = (_shown: unknown, _moved: unknown, row: SwipeableMethods) => {
    // Closes the row before acting, so that it isn't left standing open if the game stays in the
    // list.
    const closeAnd = (act: () => void) => () => {
      row.close();
      act();
    };
    // Two buttons of 78 uncover 156 in all, and with overshoot off the row can't be pulled beyond
    // them.
    return (
      // Beneath a row that lies over them, they are there for nobody.
      <View aria-hidden={!isOpen} style={styles.actions}>
        <Action icon="eyeOff" label="Hide" name={name} color="#3A2A22" onPress={closeAnd(onHide)} />
        <Action icon="trash" label="Remove" name={name} color="#B42318" onPress={closeAnd(onRemove)} />
      </View>
    );
  };
  // The row paints a background of its own because the buttons lie beneath it, and the frame clips
  // both to the same rounded corners. The accessibility handler takes any name but star and hide
  // as remove, so a further action needs its own branch before that.
  return (
    <View style={styles.frame}>
      <Swipeable
        enabled={hasTouchScreen}
        friction={1.5}
        rightThreshold={60}
        overshootRight={false}
        renderRightActions={uncovered}
        onSwipeableOpenStartDrag={() => setIsOpen(true)}
        onSwipeableClose={() => setIsOpen(false)}
        childrenContainerStyle={[styles.row, { backgroundColor: favorite ? c.surface : c.bg }]}
      >
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={gameLabel(g, playing, now, true)}
          accessibilityHint="Swipe left to hide or remove"
          accessibilityActions={[
            { name: 'star', label: star },
            { name: 'hide', label: 'Hide' },
            { name: 'remove', label: 'Remove' },
          ]}
          onAccessibilityAction={({ nativeEvent: { actionName } }) =>
            actionName === 'star' ? onStar() : actionName === 'hide' ? onHide() : onRemove()
          }
          // In a browser a drag ends with a click.
          onPress={() => !isOpen && offerAll()}
          {...onRightClick(offerAll)}
          style={({ pressed }) => [styles.about, pressed && styles.pressed]}
        >
          <GameTile name={name} size={46} radius={12} cover={cover} />
          <GameTexts name={name} line={gameLine(g, playing, now)} />
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${star} ${name}`}
          onPress={onStar}
          style={({ pressed }) => [styles.star, pressed && styles.pressed]}
        >
          <StarIcon on={favorite} color={favorite ? c.accentText : c.faint} />
        </Pressable>
      </Swipeable>
    </View>
  );
}

/**
 * The name is only read aloud, as in "Hide Chess", since the visible label is the same on each
 * row.
 */
type ActionProps = { icon: IconName; label: string; name: string; color: string; onPress: () => void };

/**
 * Icon and text are white in any theme, so the colour passed in has to be dark enough for them.
 */
const Action = ({ icon, label, name, color, onPress }: ActionProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={`${label} ${name}`}
    {...skipTab}
    onPress={onPress}
    style={[styles.action, { backgroundColor: color }]}
  >
    <Icon name={icon} size={20} color="#FFFFFF" />
    <Text size={13} weight="bold" style={styles.white}>
      {label}
    </Text>
  </Pressable>
);

/** A game's name over what there is to say of it. */
export const GameTexts = ({ name, line }: { name: string; line: string }) => (
  <View style={styles.texts}>
    <Text weight="bold" numberOfLines={1}>
      {name}
    </Text>
    <Text size={13} tone="muted" numberOfLines={2}>
      {line}
    </Text>
  </View>
);

/**
 * The minWidth of 0 lets the texts shrink below their natural width, so a long name is cut short
 * instead of pushing the star out of the row.
 */
const styles = StyleSheet.create({
  frame: { marginHorizontal: 16, marginBottom: 8, borderRadius: 16, overflow: 'hidden' },
  row: { minHeight: 66, flexDirection: 'row', alignItems: 'center', paddingRight: 6 },
  about: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 10 },
  texts: { flex: 1, minWidth: 0 },
  star: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  actions: { flexDirection: 'row' },
  action: { width: 78, alignItems: 'center', justifyContent: 'center', gap: 4 },
  white: { color: '#FFFFFF' },
});
