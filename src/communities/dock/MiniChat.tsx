/*
 * Shows one chat in a sheet over the night side, with its newest messages, a line to answer in,
 * and the faces of other chats opened here. The dock store's `mini` names the open chat, and null
 * closes the sheet. Changing it from one id to another swaps the chat inside while the sheet stays
 * open. Going on to the full chat closes the sheet first and then flies home.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { partnerName } from '@/chats/partnerName';
import { EmptyChat } from '@/chats/screen/beginnings';
import { type ShownChat, useShownChat } from '@/chats/screen/shownChat';
import { BegunWords } from '@/conversation/BegunWords';
import { LanternBar } from '@/conversation/composer/LanternBar';
import { PurposeBanner } from '@/conversation/composer/PurposeBanner';
import { WritingLine } from '@/conversation/composer/WritingLine';
import { NewestMessages } from '@/conversation/NewestMessages';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { useLatestMessages } from '@/core/stores/useLatestMessages';
import type { DisplayRow } from '@/messages/displayRows';
import { MessageRow } from '@/messages/MessageRow';
import { SwipeTimes } from '@/messages/SwipeTime';
import { openChat } from '@/navigation';
import { hasTouchScreen } from '@/platform/touchScreen';
import { isTyping } from '@/platform/typing';
import { chatTitle, memberCountLabel, onMobile, presenceHeader } from '@/rules';
import { ChatAvatar } from '@/ui/avatars';
import { useNow } from '@/ui/clocks';
import { IconButton, Text } from '@/ui/controls';
import { flyHome } from '@/ui/flight/flight';
import { useWide } from '@/ui/layout';
import { NightModal } from '@/ui/night/NightModal';
import { useLastShown } from '@/ui/night/sheetMotion';
import { useTheme } from '@/ui/theme';
import { useReading } from '@/ui/useReading';
import { VoiceBar } from '../voice/VoiceBar';
import { useDock } from './dock';

/**
 * Touches `mini` alone, so the row of recent chats is still there when the next one is opened.
 */
const close = () => useDock.setState({ mini: null });

/** One chat over the night side: its newest messages, and a line to answer in. */
export function MiniChat() {
  const { c } = useTheme();
  const open = useDock((s) => s.mini);
  // The last id is kept once `mini` is null, so the sheet still has its chat to show while it
  // slides away. Before any chat was opened there is none, and nothing is drawn.
  const id = useLastShown(open) ?? '';
  const chat = useShownChat(id);
  if (!chat) return null;
  // The key makes a new `Chat` for each id, so no state of one chat, such as what its writing line
  // holds, carries over into the next.
  return (
    <NightModal
      visible={open !== null}
      onClose={close}
      mode="dark"
      top={296}
      topShare={0.35}
      bg={c.bg}
      edge={c.line}
      backdrop="rgba(5,3,2,0.4)"
      padded={false}
      accessibilityLabel={`Chat with ${chatTitle(chat)}`}
    >
      <Recent />
      <Chat key={id} chat={chat} isOpen={open !== null} />
    </NightModal>
  );
}

function Chat({ chat, isOpen }: { chat: ShownChat; isOpen: boolean }) {
  const { id, canMessage } = chat;
  const title = chatTitle(chat);
  const wide = useWide();
  const me = useSession((s) => s.user);
  useLatestMessages(id);
  // `isOpen` turns false as soon as the sheet starts to close, though the chat is still drawn
  // then; being mounted doesn't count as reading.
  useReading(id, isOpen);
  // The chat is opened in the callback of the flight, not beside it. A pressed photo takes the
  // same way, as photos are not opened in the sheet.
  const openInQuivel = () => {
    close();
    flyHome(() => openChat(id));
  };
  return (
    <>
      <View style={styles.head}>
        <Head chat={chat} />
        <IconButton name="external" label="Open in Quivel" box={44} onPress={openInQuivel} />
        <IconButton name="chevronDown" label="Close" box={44} onPress={close} />
      </View>
      {!wide && <VoiceBar place="sheet" onOpen={close} />}
      <SwipeTimes>
        <NewestMessages
          chatId={id}
          most={80}
          kind={{ kind: chat.kind }}
          surroundings={{
            meId: me?.id ?? '',
            members: me ? [...chat.members, me] : chat.members,
            canAct: canMessage,
            onOpenPhoto: openInQuivel,
          }}
          renderRow={renderRow}
          empty={<EmptyChat chat={chat} />}
        />
      </SwipeTimes>
      {canMessage ? (
        <View style={styles.writing}>
          <LanternBar chatId={id} />
          <PurposeBanner chatId={id} />
          <WritingLine
            chatId={id}
            placeholder={`Message ${chat.kind === 'group' ? title : partnerName(chat)}`}
            label={`Message ${title}`}
            takesLetters
            autoFocus={!hasTouchScreen && !isTyping()}
          />
        </View>
      ) : (
        <>
          <BegunWords chatId={id} />
          <Text tone="muted" size={14} style={styles.readOnly}>
            You can't send messages here.
          </Text>
        </>
      )}
    </>
  );
}

/**
 * Outside the component, so the list gets the same function on every render.
 */
const renderRow = (row: DisplayRow) => <MessageRow row={row} />;

/**
 * Face and two lines of text for the chat. A group shows its member count and has no partner whose
 * presence could be found, so `presence` may be undefined in all its uses here. The minute clock
 * redraws the line, as words about when someone was last there grow old without any change in the
 * store.
 */
function Head({ chat }: { chat: ShownChat }) {
  const presence = useStore((s) => s.presence[chat.partner?.id ?? '']);
  const now = useNow(60_000);
  const isGroup = chat.kind === 'group';
  return (
    <>
      <ChatAvatar chat={chat} size={38} status={presence?.status} mobile={onMobile(presence)} />
      <View style={styles.names}>
        <Text weight="bold" numberOfLines={1} accessibilityRole="header">
          {chatTitle(chat)}
        </Text>
        <Text size={13} numberOfLines={1} tone={presence?.status === 'online' ? 'online' : 'muted'}>
          {isGroup ? memberCountLabel(chat.memberCount) : presenceHeader(presence, now)}
        </Text>
      </View>
    </>
  );
}

/** The chats that were opened here before: above the sheet, where it reaches the window's edge. */
function Recent() {
  const { c } = useTheme();
  const wide = useWide();
  const minis = useDock((s) => s.minis);
  const current = useDock((s) => s.mini);
  const conversations = useStore((s) => s.conversations);
  // With fewer than two there is nothing to switch to.
  if (minis.length < 2) return null;
  // On a wide window the faces are a row of their own at the top of the sheet. Otherwise they are
  // taken out of the flow and float above it, so they cost the messages no height.
  return (
    <View style={[styles.recent, !wide && styles.above]}>
      {minis.map((id) => {
        // An id may outlast its conversation in the store; such a one is passed over.
        const chat = conversations[id];
        if (!chat) return null;
        // The open chat is marked by the ring and by `aria-current`, the others by being slightly
        // faded. Pressing a face only sets `mini`, and the rest of the sheet follows from that.
        const isCurrent = id === current;
        return (
          <Pressable
            key={id}
            accessibilityRole="button"
            accessibilityLabel={chatTitle(chat)}
            aria-current={isCurrent}
            hitSlop={4}
            onPress={() => useDock.setState({ mini: id })}
            style={!isCurrent && styles.other}
          >
            <ChatAvatar chat={chat} size={36} />
            {isCurrent && <View style={[styles.ring, { borderColor: c.accent }]} />}
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The ring lies 3 outside a face of 36, which makes 42 and a radius of 21. Faces placed at -60 end
 * at -24, clear of the sheet's content. Change the face size and these numbers have to follow.
 */
const styles = StyleSheet.create({
  recent: { flexDirection: 'row', gap: 8, paddingHorizontal: 16, paddingBottom: 10 },
  above: { position: 'absolute', top: -60, left: 0, paddingBottom: 0 },
  other: { opacity: 0.8 },
  ring: {
    position: 'absolute',
    top: -3,
    right: -3,
    bottom: -3,
    left: -3,
    borderWidth: 2.5,
    borderRadius: 21,
  },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 16,
    paddingRight: 6,
    paddingBottom: 8,
  },
  names: { flex: 1, minWidth: 0 },
  writing: { gap: 6, paddingLeft: 12, paddingRight: 4, paddingTop: 8 },
  readOnly: { padding: 18, textAlign: 'center' },
});
