/*
 * Shows the first few of my chats as round faces on a card, followed by a way to all of them. The
 * heads are cut from the same `dockChats` order as the full list, so a chat that rises there rises
 * here too. Pressing a face opens its mini chat, while the other two buttons write to the shared
 * dock store, where other components pick the change up. Chats and the "All chats" button share
 * one frame for caption, label and press.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { HopFace } from '@/chats/list/HopFace';
import { partnerName } from '@/chats/partnerName';
import type { Conversation } from '@/core/records';
import { useSession } from '@/core/session';
import { makeNameOf, previewOf } from '@/core/stores/chatList';
import { useStore } from '@/core/stores/store';
import { useWorkedOut } from '@/core/stores/useWorkedOut';
import { chatTitle, shortCount } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { IconButton, Text } from '@/ui/controls';
import { Glyph } from '@/ui/night/glyphs';
import { Handle } from '@/ui/night/NightModal';
import { useSettled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { openMini, useDock } from './dock';
import { dockChats, isLoud } from './dockChats';

/**
 * With the "All chats" button this makes at most five in the row. Fewer chats give a shorter row,
 * and none leaves that button alone.
 */
const HEADS = 4;

/** Smaller on a small phone, where the rings of unread chats would touch. */
const useFaceSize = () => (useWindowDimensions().width < 360 ? 46 : 54);

/** The first of my chats, floating over the night side. */
export function ChatHeads() {
  const { c } = useTheme();
  const size = useFaceSize();
  const conversations = useStore((s) => s.conversations);
  const heads = dockChats(conversations).slice(0, HEADS);
  // Whoever writes comes first: words for a friend would go to them.
  const isStill = useSettled(heads.map(({ id }) => id).join(), true);
  // Until the order has settled, the whole row ignores touches, "All chats" included, because a
  // face may just have moved under the finger. The plus button lies outside that row and keeps
  // working.
  return (
    <View style={[styles.card, { backgroundColor: c.sheet, borderColor: c.line }]}>
      <Handle width={36} color={c.fieldLine} />
      <View style={styles.head}>
        <Text display size={18} accessibilityRole="header" numberOfLines={1} style={styles.title}>
          Your Quivel chats
        </Text>
        <IconButton
          name="plus"
          label="New message"
          box={44}
          onPress={() => useDock.setState({ picking: true, dm: null })}
        />
      </View>
      <View pointerEvents={isStill ? undefined : 'none'} style={styles.heads}>
        {heads.map((chat) => (
          <ChatHead key={chat.id} chat={chat} />
        ))}
        <Head caption="All chats" label="All chats" onPress={() => useDock.setState({ dm: 'full' })}>
          <View style={[styles.all, { width: size, height: size, backgroundColor: c.bg }]}>
            <Glyph name="list" size={22} color={c.ink} />
          </View>
        </Head>
      </View>
    </View>
  );
}

/**
 * One chat as a face. The caption has little room, so a direct chat shows just the partner's name
 * there, while the spoken label has the full title, the unread count and the preview: a loud group
 * reads "Book club, 3 unread. " and then its last words.
 */
function ChatHead({ chat }: { chat: Conversation }) {
  const { c } = useTheme();
  // Asked for again here rather than handed down; both places use the same hook, so the faces and
  // the "All chats" circle stay equally large. Half of it is the radius, 27 for 54 and 23 for 46,
  // which keeps the face round.
  const size = useFaceSize();
  const meId = useSession((s) => s.user?.id ?? '');
  const preview = useWorkedOut('people', (people) => previewOf(chat, meId, makeNameOf(people)).text);
  // Decides ring, count, bold caption and the spoken count together, so that what is seen and what
  // is read out agree.
  const loud = isLoud(chat);
  const title = chatTitle(chat);
  return (
    <Head
      caption={chat.kind === 'group' ? title : partnerName(chat)}
      label={`${title}${loud ? `, ${chat.unreadCount} unread` : ''}. ${preview}`}
      loud={loud}
      onPress={() => openMini(chat.id)}
    >
      <HopFace chatId={chat.id} kind="full" height={size} radius={size / 2}>
        <ChatAvatar chat={chat} size={size} ring={c.sheet} />
        {loud && <View pointerEvents="none" style={[styles.ring, { borderColor: c.accent }]} />}
      </HopFace>
      {loud && (
        <View style={[styles.count, { backgroundColor: c.accent, borderColor: c.sheet }]}>
          <Text size={11} weight="bold" allowFontScaling={false} tone="accentInk">
            {shortCount(chat.unreadCount)}
          </Text>
        </View>
      )}
    </Head>
  );
}

type HeadProps = {
  caption: string;
  /**
   * Read out in place of everything inside the button. The count badge is not spoken by itself, so
   * whatever matters must be in these words.
   */
  label: string;
  /**
   * Makes the caption bold and darker in tone; ring and badge are up to the children.
   */
  loud?: boolean;
  onPress: () => void;
  children: ReactNode;
};

/**
 * The common frame of a head: any children as the face, with the caption below. It knows nothing
 * of chats, which is why "All chats" can use it as well.
 */
const Head = ({ caption, label, loud, onPress, children }: HeadProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({ pressed }) => [styles.chat, pressed && styles.pressed]}
  >
    {children}
    <Text
      size={12}
      weight={loud ? 'bold' : 'medium'}
      tone={loud ? 'ink' : 'ink2'}
      numberOfLines={1}
      maxFontSizeMultiplier={1.3}
    >
      {caption}
    </Text>
  </Pressable>
);

/**
 * The ring lies 4 outside the face on each side, so around a face of 54 it measures 62, hence its
 * radius of 31, and just fits the 64 of `chat`. A larger face or offset would make neighbouring
 * rings touch. `chat` may shrink, so five heads still fit a narrow card.
 */
const styles = StyleSheet.create({
  card: {
    paddingTop: 8,
    paddingBottom: 16,
    borderWidth: 1,
    borderRadius: 28,
    boxShadow: '0 12px 32px rgba(0,0,0,0.45)',
  },
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: 18, paddingRight: 8 },
  title: { flex: 1 },
  heads: { flexDirection: 'row', justifyContent: 'space-between', paddingTop: 6, paddingHorizontal: 8 },
  chat: { width: 64, flexShrink: 1, alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.7 },
  ring: {
    position: 'absolute',
    top: -4,
    right: -4,
    bottom: -4,
    left: -4,
    borderWidth: 2.5,
    borderRadius: 31,
  },
  count: {
    position: 'absolute',
    top: -6,
    right: -2,
    minWidth: 20,
    height: 20,
    paddingHorizontal: 4,
    borderWidth: 2,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  all: { borderRadius: 27, alignItems: 'center', justifyContent: 'center' },
});
