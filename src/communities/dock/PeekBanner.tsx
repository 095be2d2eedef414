/*
 * Shows the dock's current peek as a banner that can be pressed, swiped or answered. The state is
 * shared through useDock: peek is the message told of, and answering holds the banner in place
 * while something is written. startPeeks puts messages there. The timer, a swipe, Escape or a sent
 * answer takes them away through dropPeek or dismissPeek, and a message that waited meanwhile
 * moves up.
 */
import { useEffect, useState } from 'react';
import { Keyboard, Pressable, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { FadeInUp, FadeOutUp } from 'react-native-reanimated';
import { BannerPlace } from '@/calls/BannerPlace';
import { WritingLine } from '@/conversation/composer/WritingLine';
import { haptic } from '@/core/device/haptic';
import { firstNameOf } from '@/core/format';
import type { Conversation, Message } from '@/core/records';
import { currentCopy } from '@/core/stores/changeMessage';
import { makeNameOf, messagePreview } from '@/core/stores/chatList';
import { useStore } from '@/core/stores/store';
import { useWorkedOut } from '@/core/stores/useWorkedOut';
import { writingIn } from '@/core/stores/writing';
import { pressNothing } from '@/platform/buttons';
import { onSystemBack } from '@/platform/systemBack';
import { chatTitle } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { Handle } from '@/ui/night/NightModal';
import { useSettled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { useEscape } from '@/ui/useBack';
import { dropPeek, endAnswer, openMini, useDock } from './dock';
import { dismissPeek, readTold } from './peeks';

const SHOWN_MS = 7000;

/** What somebody wrote to me, at the top of the night side, and a line to answer in. */
export function PeekBanner() {
  const peek = useDock((s) => s.peek);
  const chat = useStore((s) => s.conversations[peek?.conversationId ?? '']);
  const answering = useDock((s) => s.answering);
  // If the chat is gone from the store, no banner is drawn and nobody can finish the answer, so
  // the time runs even while answering is set.
  const stays = answering && chat !== undefined;
  // A new message, or the end of an answer, starts the seven seconds afresh. Running out calls
  // dropPeek and not dismissPeek, so a group whose banner merely went unnoticed isn't hushed.
  useEffect(() => {
    if (!peek || stays) return;
    const timer = setTimeout(dropPeek, SHOWN_MS);
    return () => clearTimeout(timer);
  }, [peek, stays]);
  useEscape(dismissPeek, peek !== null);
  // The key is the chat, not the message: a second message of the same chat changes the text and
  // keeps the answer's field mounted, while another chat gets a new banner.
  return (
    <Layer level="toast">
      <BannerPlace of="peek" style={styles.place}>
        {peek && chat && <Banner key={chat.id} peek={peek} chat={chat} />}
      </BannerPlace>
    </Layer>
  );
}

function Banner({ peek, chat }: { peek: Message; chat: Conversation }) {
  const { c } = useTheme();
  const sender = useStore((s) => s.people[peek.senderId]);
  // It may have been changed or deleted since.
  const message = useStore(() => currentCopy(peek));
  const preview = useWorkedOut(
    'people',
    // The title names who wrote.
    (people) => messagePreview(message, { kind: 'dm' }, '', makeNameOf(people)).text,
  );
  // A press meant for what lies beneath, or for the banner before it, presses nothing here.
  const settled = useSettled(chat.id);
  const name = chatTitle(chat);
  // A group's title names both, such as "Theo · Soup club". A sender who isn't in the store
  // becomes "Someone" in a group, and gives way to the chat's own title elsewhere.
  const title =
    chat.kind === 'group' ? `${sender?.displayName ?? 'Someone'} · ${name}` : (sender?.displayName ?? name);
  /** Up, the banner goes; down, its chat opens. */
  const swipe = Gesture.Pan()
    .runOnJS(true)
    .onStart(pressNothing)
    .onEnd(({ translationY }) => {
      // Upward is negative. A drag that ends 31 up puts the banner away and hushes a group, one
      // that ends 41 down opens the chat, and anything from -30 to 40 changes nothing.
      if (translationY < -30) dismissPeek();
      else if (translationY > 40) openMini(chat.id);
    });
  return (
    <GestureDetector gesture={swipe}>
      <Animated.View
        entering={FadeInUp.duration(220)}
        exiting={FadeOutUp.duration(180)}
        pointerEvents={settled ? 'auto' : 'none'}
        style={[styles.banner, { backgroundColor: c.sheet, borderColor: c.line }]}
      >
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${title}: ${preview}. Open the chat`}
          onPress={() => openMini(chat.id)}
          style={({ pressed }) => [styles.about, pressed && styles.pressed]}
        >
          <ChatAvatar chat={chat} size={40} ring={c.sheet} />
          <View style={styles.lines}>
            <View style={styles.line}>
              <Text size={15} weight="bold" numberOfLines={1} style={styles.title}>
                {title}
              </Text>
              <Text size={12} tone="faint">
                now · Quivel
              </Text>
            </View>
            <Text size={14} tone="ink2" numberOfLines={2} style={styles.preview}>
              {preview}
            </Text>
          </View>
        </Pressable>
        {chat.canMessage && <QuickReply chatId={chat.id} to={sender ? firstNameOf(sender) : name} />}
        <Handle width={36} color={c.fieldLine} />
      </Animated.View>
    </GestureDetector>
  );
}

/** While it has the keyboard, or words in it, its chat stays. */
function QuickReply({ chatId, to }: { chatId: string; to: string }) {
  const [focused, setFocused] = useState(false);
  // Listens just while the field has the focus. Both ways dismiss the keyboard, which blurs the
  // field, so onBlur below decides whether the answer is over.
  useEffect(() => {
    if (!focused) return;
    // On a phone the field would keep the focus without its keyboard.
    const hidden = Keyboard.addListener('keyboardDidHide', Keyboard.dismiss);
    const stop = onSystemBack(() => {
      Keyboard.dismiss();
      return true;
    });
    return () => {
      hidden.remove();
      stop();
    };
  }, [focused]);
  return (
    <WritingLine
      chatId={chatId}
      placeholder={`Reply to ${to}`}
      label="Quick reply"
      onFocus={() => {
        // focused serves the listeners above. answering stops the banner's timer, sends messages
        // of other chats to nextPeek, and makes the shown message count as told at once.
        setFocused(true);
        useDock.setState({ answering: true });
      }}
      onBlur={() => {
        setFocused(false);
        // Blanks count as nothing written. With words left, answering stays true and the banner
        // remains without the keyboard.
        if (!writingIn(chatId).text.trim()) endAnswer();
      }}
      onSent={() => {
        haptic.success();
        // Must come before dropPeek: readTold also counts the message in peek, and dropPeek puts
        // the waiting one or null in its place.
        readTold(chatId);
        dropPeek();
      }}
    />
  );
}

const styles = StyleSheet.create({
  place: { width: '100%', maxWidth: 576, alignSelf: 'center', paddingHorizontal: 8 },
  banner: {
    gap: 8,
    paddingTop: 4,
    paddingBottom: 8,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 22,
    boxShadow: '0 12px 32px rgba(0,0,0,0.5)',
  },
  about: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    // What a message of two lines has around it; one line is centred in the height.
    paddingVertical: 6,
    paddingHorizontal: 6,
    borderRadius: 16,
  },
  pressed: { opacity: 0.75 },
  lines: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1 },
  preview: { textAlign: 'left' },
});
