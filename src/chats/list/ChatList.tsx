import { use, useEffect, useRef, useState } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import { LinearTransition } from 'react-native-reanimated';
import { create } from 'zustand';
import type { Conversation } from '@/core/records';
import { bumpedToTop, chatSections } from '@/core/stores/chatList';
import { useCx, useCxAvailable } from '@/core/stores/constellations';
import { refreshAll } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { openChat } from '@/navigation';
import { GlidingList } from '@/platform/glidingList';
import { rowsGlide, sidewaysDrags, tapsWithKeyboard } from '@/platform/lists';
import { SectionLabel } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { useTabTip } from '@/ui/layout';
import { OPEN_EASE, reduceMotion } from '@/ui/motion';
import { ReorderList } from '@/ui/reorder/ReorderList';
import { useStillBelow } from '@/ui/Settled';
import { Skeleton } from '@/ui/Skeleton';
import { useTheme } from '@/ui/theme';
import { type Scrolling, useHeldPlace } from '@/ui/useHeldPlace';
import { CoveredContext, useWhileSeen } from '@/ui/useWhileSeen';
import { chatMenu, reorderPins } from '../chatActions';
import { SocialStrip } from '../strip/SocialStrip';
import { ChatRow } from './ChatRow';
import { ChatsNews, useHasNews } from './ChatsNews';
import { SwipeToClose } from './SwipeToClose';

/** A chat, or the heading above them. */
type Entry = Conversation | 'Chats';

const keyOf = (entry: Entry) => (entry === 'Chats' ? 'heading' : entry.id);

/** Rows that change places glide there, a little past it and back. */
const glide = LinearTransition.duration(320).easing(OPEN_EASE);

type Props = {
  /** Only the chats, without what stands above them. */
  bare?: boolean;
};

/** All chats: the pinned ones, then the others, the newest activity first. */
export function ChatList({ bare = false }: Props) {
  const { c } = useTheme();
  const conversations = useStore((s) => s.conversations);
  const isFetched = useStore((s) => s.synced.conversations);
  const isSettled = useNewsFirst(isFetched || Object.keys(conversations).length > 0);
  const sections = chatSections(isSettled ? Object.values(conversations) : []);
  const [{ pinned, chats }, onLayout] = useWhileSeen(sections);
  const { refreshing, refresh } = useRefresh();
  const onScroll = useRisingChat(sections.chats);
  const hasNews = useHasNews();
  const list = useRef<Scrolling>(null);
  const place = useHeldPlace(list);
  const [isStill, onNewsLayout] = useStillBelow();
  const tip = useTabTip((s) => s.height);

  return (
    <View onLayout={onLayout} pointerEvents={isStill ? undefined : 'none'} style={styles.list}>
      <GlidingList
        ref={(shown) => {
          list.current = shown;
        }}
        data={bare ? [...pinned, ...chats] : withHeading(chats, hasNews || pinned.length > 0)}
        keyExtractor={keyOf}
        renderItem={renderEntry}
        estimatedItemSize={72}
        recycleItems={false}
        itemLayoutAnimation={rowsGlide ? glide : undefined}
        maintainVisibleContentPosition={place}
        ListHeaderComponent={
          bare ? null : (
            <>
              <View onLayout={onNewsLayout}>{aboveChats}</View>
              <Pinned chats={pinned} />
            </>
          )
        }
        ListEmptyComponent={pinned.length > 0 ? null : <NoChats isLoaded={isFetched && isSettled} />}
        onScroll={onScroll}
        refreshControl={
          <RefreshControl
            refreshing={refreshing}
            onRefresh={refresh}
            colors={[c.accent]}
            tintColor={c.accent}
          />
        }
        contentContainerStyle={[styles.content, { paddingBottom: 96 + tip }, sidewaysDrags]}
        style={styles.list}
        {...tapsWithKeyboard}
      />
    </View>
  );
}

/** Made once: it isn't drawn again with every message that a chat gets. */
const aboveChats = (
  <>
    <SocialStrip />
    <ChatsNews />
  </>
);

const NEWS_PATIENCE_MS = 300;

/**
 * The first chats wait a moment for the news that stands above them, which is on its way as well: it would push them
 * down just as somebody taps one.
 */
function useNewsFirst(areChatsThere: boolean): boolean {
  const hasNews = useCx((s) => s.newsLoaded);
  const isAvailable = useCxAvailable();
  const [isOver, setIsOver] = useState(false);
  useEffect(() => {
    if (!areChatsThere) return;
    const timer = setTimeout(() => setIsOver(true), NEWS_PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [areChatsThere]);
  return hasNews || !isAvailable || isOver;
}

/** Below another section, the chats would seem to belong to it. */
const withHeading = (chats: Conversation[], isBelow: boolean): Entry[] =>
  isBelow && chats.length > 0 ? ['Chats', ...chats] : chats;

const pressChat = ({ id }: Conversation) => openChat(id);
const holdChat = (chat: Conversation) => chatMenu(chat);

function renderEntry({ item }: { item: Entry }) {
  if (item === 'Chats') return <SectionLabel>Chats</SectionLabel>;
  return <OpenChat chat={item} />;
}

function OpenChat({ chat }: { chat: Conversation }) {
  const glowKey = useRisen((s) => (s.id === chat.id ? s.count : 0));
  return (
    <SwipeToClose chat={chat}>
      <ChatRow chat={chat} onPress={pressChat} onLongPress={holdChat} glowKey={glowKey} />
    </SwipeToClose>
  );
}

const idOf = ({ id }: Conversation) => id;
const renderPinned = (chat: Conversation) => (
  <ChatRow chat={chat} onPress={pressChat} onLongPress={holdChat} />
);

function Pinned({ chats }: { chats: Conversation[] }) {
  if (chats.length === 0) return null;
  return (
    <View>
      <SectionLabel>Pinned</SectionLabel>
      <ReorderList
        items={chats}
        keyOf={idOf}
        renderItem={renderPinned}
        onReorder={reorderPins}
        onHold={holdChat}
      />
    </View>
  );
}

function NoChats({ isLoaded }: { isLoaded: boolean }) {
  if (!isLoaded) return <Skeleton kind="chats" />;
  return (
    <EmptyScene
      kind="hello"
      title="No chats yet"
      text="Start one with a friend, or add friends from the Friends tab."
    />
  );
}

function useRefresh() {
  const [refreshing, setRefreshing] = useState(false);
  async function refresh() {
    setRefreshing(true);
    await refreshAll().catch(() => {});
    setRefreshing(false);
  }
  return { refreshing, refresh };
}

/** The chat that has just risen to the top, which glows. Its row reads this by itself: no other is drawn again. */
const useRisen = create<{ id: string | null; count: number }>()(() => ({ id: null, count: 0 }));

const GLOW_MS = 1700;
const SCROLL_REST_MS = 600;

/** Watches the order of the chats. While the list is scrolled, which the returned function hears of, none glows. */
function useRisingChat(chats: Conversation[]) {
  const drawn = useRef<string[]>(null);
  const scrolledAt = useRef(0);
  const isCovered = use(CoveredContext);

  useEffect(() => {
    // What rises beneath another screen is there on the way back, without a word.
    if (isCovered) {
      drawn.current = null;
      return;
    }
    const ids = chats.map(({ id }) => id);
    // What follows a chat that was closed or pinned hasn't risen.
    const still = new Set(ids);
    const risen = bumpedToTop(
      drawn.current?.filter((id) => still.has(id)),
      ids,
    );
    drawn.current = ids;
    if (!risen || reduceMotion() || Date.now() - scrolledAt.current < SCROLL_REST_MS) return;
    useRisen.setState(({ count }) => ({ id: risen, count: count + 1 }));
  }, [chats, isCovered]);

  const risen = useRisen((s) => s.count);
  useEffect(() => {
    if (risen === 0) return;
    const timer = setTimeout(() => useRisen.setState({ id: null }), GLOW_MS);
    return () => clearTimeout(timer);
  }, [risen]);

  return () => {
    scrolledAt.current = Date.now();
  };
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  // With nothing above the header, the list would scroll past it when the pinned chats come in.
  content: { paddingTop: 8 },
});
