/*
 * Shows what can be done with one message and runs whatever is chosen. The parent passes the
 * message as it was on opening, while the sheet follows its current copy in the store, so colours,
 * rows and handlers work from the latest state. The common actions are merged with those of the
 * calling screen, and offeredActions decides which rows appear. A press on a row or quick reaction
 * first calls onClose and then acts, so an action can't count on the sheet still being open.
 */
import { useEffect, useEffectEvent } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { currentCopy, hasReacted } from '@/core/stores/changeMessage';
import { useStore } from '@/core/stores/store';
import { menuKeys } from '@/platform/buttons';
import { FIREFLY_EMOJI } from '@/rules';
import { BottomSheet } from '@/ui/BottomSheet';
import { Text } from '@/ui/controls';
import { QUICK_REACTIONS } from '@/ui/emoji/quickReactions';
import { Icon } from '@/ui/Icon';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';
import { commonActions, type MessageActions, offeredActions } from './actions';
import { react, sendFireflies } from './react';

type Props = {
  /** As it was when the sheet opened. */
  shown: Message;
  /**
   * Governs the firefly hint and the long press here, and rows that write to the chat, such as
   * Reply and Edit.
   */
  canMessage: boolean;
  /** What the screen itself does, beside the common actions. */
  actions: MessageActions;
  /** Undefined where I may not pin. */
  pinned?: boolean;
  /**
   * Runs before a chosen action, and also when the message is deleted under the open sheet, so it
   * can come without a press.
   */
  onClose: () => void;
};

/** What can be done with a message: quick reactions on top, then the list of actions. */
export function MessageActionSheet({ shown, canMessage, actions, pinned, onClose }: Props) {
  const bottom = useSheetFoot();
  const message = useStore(() => currentCopy(shown));
  // Compares now with the opening: a message that was already deleted when the sheet opened gives
  // false and keeps its sheet, and only a deletion since then closes it.
  const isGone = message.deleted && !shown.deleted;
  // Lets the effect call the latest onClose without depending on it, so a parent that passes a new
  // function on each render doesn't set the effect off again.
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isGone) close();
  }, [isGone]);
  const meId = useSession((s) => s.user?.id ?? '');
  // The screen's own actions come last and win over a common one with the same key. A key set to
  // undefined there takes the common action away, and its row with it.
  const all = { ...commonActions, ...actions };
  const mine = message.senderId === meId;
  return (
    <BottomSheet label="Message actions" leaves={MESSAGE_ROOM} onClose={onClose}>
      <ScrollView {...menuKeys} contentContainerStyle={[styles.sheet, { paddingBottom: bottom + 12 }]}>
        <QuickReactions
          message={message}
          meId={meId}
          canMessage={canMessage}
          onMore={() => all.more?.(message)}
          onClose={onClose}
        />
        {canMessage && (
          <Text tone="muted" size={13} style={styles.hint}>
            Hold ❤️ or 🔥 to send fireflies
          </Text>
        )}
        <View role="group" accessibilityLabel="Message actions">
          {offeredActions(message, all, { mine, canMessage, pinned }).map(({ key, ...row }) => (
            <ActionRow
              key={key}
              {...row}
              onPress={() => {
                // Closing comes first because actions such as delete or report put up a dialog or
                // sheet of their own. The message handed on is the current copy, not the one from
                // the opening.
                onClose();
                all[key]?.(message);
              }}
            />
          ))}
        </View>
      </ScrollView>
    </BottomSheet>
  );
}

/** For the chat's header and a few lines of the message. */
const MESSAGE_ROOM = 160;

type QuickProps = {
  message: Message;
  meId: string;
  canMessage: boolean;
  onMore: () => void;
  onClose: () => void;
};

/**
 * Tapping an emoji toggles my reaction through react, and the chip's colour tells which way it
 * will go. Where onLongPress is set, a hold of 400 ms sends fireflies and the release doesn't
 * count as a tap; where it is undefined, a long hold still ends as a plain tap.
 */
function QuickReactions({ message, meId, canMessage, onMore, onClose }: QuickProps) {
  const { c } = useTheme();
  // Builds a press handler: calling it while rendering runs nothing, and both steps happen at the
  // press.
  const closeThen = (act: () => void) => () => {
    onClose();
    act();
  };
  return (
    <View accessibilityRole="toolbar" accessibilityLabel="Quick reactions" style={styles.quick}>
      {QUICK_REACTIONS.map((emoji) => (
        <Pressable
          key={emoji}
          accessibilityRole="button"
          accessibilityLabel={`React ${emoji}`}
          delayLongPress={400}
          onLongPress={
            canMessage && FIREFLY_EMOJI.some((firefly) => firefly === emoji)
              ? closeThen(() => sendFireflies(message, emoji))
              : undefined
          }
          onPress={closeThen(() => react(message, emoji))}
          style={({ pressed }) => [
            styles.round,
            { backgroundColor: hasReacted(message, emoji, meId) ? c.chipMine : c.surface },
            pressed && styles.pressed,
          ]}
        >
          <Text size={24} allowFontScaling={false} style={styles.emoji}>
            {emoji}
          </Text>
        </Pressable>
      ))}
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="More reactions"
        onPress={closeThen(onMore)}
        style={({ pressed }) => [styles.round, { backgroundColor: c.surface }, pressed && styles.pressed]}
      >
        <Icon name="emojiAdd" color={c.ink2} />
      </Pressable>
    </View>
  );
}

type RowProps = {
  label: string;
  /**
   * Taken from the props of Icon, so a name that Icon doesn't know fails to compile.
   */
  icon: Parameters<typeof Icon>[0]['name'];
  danger?: boolean;
  onPress: () => void;
};

function ActionRow({ label, icon, danger, onPress }: RowProps) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      android_ripple={{ color: c.line }}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: c.surface2 }]}
    >
      <Icon name={icon} color={danger ? c.danger : c.ink2} />
      <Text tone={danger ? 'danger' : 'ink'} weight="medium" size={17} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The round buttons may shrink, and aspectRatio keeps them circular when they do. Seven of them,
 * for example, would want 7 × 46 + 6 × 4 + 2 × 14 = 374 points, more than a 360-point screen has.
 */
const styles = StyleSheet.create({
  sheet: { paddingTop: 4 },
  quick: { flexDirection: 'row', justifyContent: 'space-between', gap: 4, paddingHorizontal: 14 },
  round: {
    width: 46,
    aspectRatio: 1,
    flexShrink: 1,
    borderRadius: 23,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { transform: [{ scale: 0.92 }] },
  emoji: { lineHeight: 30 },
  hint: { textAlign: 'center', paddingHorizontal: 20, marginTop: 10, marginBottom: 6 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 22 },
  label: { flexShrink: 1 },
});
