import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import {
  Fragment,
  type ReactElement,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { type LayoutRectangle, Platform, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useStore } from 'zustand';
import { useVoiceNotesOf } from '@/core/device/voiceNotes';
import type { Message } from '@/core/records';
import { useSession } from '@/core/session';
import { loadOlder, readFrom } from '@/core/stores/history';
import { useTimeZone } from '@/core/timeZone';
import { dragHidesKeyboard, sidewaysDrags, tapsWithKeyboard } from '@/platform/lists';
import { useToday } from '@/ui/clocks';
import { Spinner } from '@/ui/controls';
import { useWide } from '@/ui/layout';
import { OPEN_MS, useReduceMotion } from '@/ui/motion';
import { Soon } from '@/ui/Soon';
import { useHeld, useWhileSeen } from '@/ui/useWhileSeen';
import { DayPill } from './list/DayPill';
import { JumpToLatestButton } from './list/JumpToLatestButton';
import { BeginningContext, type Row, renderItem, type SharedByRows, SharedContext } from './list/ListRow';
import { ListTop, TOP } from './list/ListTop';
import { likelyHeight } from './list/likelyHeight';
import { NoMessages } from './list/NoMessages';
import { noteShifts } from './list/noteShifts';
import { makeDayPill } from './list/shownDay';
import { useInPlace } from './list/useInPlace';
import { useJumpToLatest } from './list/useJumpToLatest';
import { useJumpToMessage } from './list/useJumpToMessage';
import { useNewestInView } from './list/useNewestInView';
import { useRoomForMarked } from './list/useRoomForMarked';
import { useShownMessages } from './list/useShownMessages';

export type MessageListHandle = {
  /** Finds a message, however old, and shows it in the middle. */
  jumpTo: (messageId: string) => void;
};

type Props<R extends Row> = {
  /** The chat or the thread: its messages are held under this id. */
  chatId: string;
  /** Prepares messages, oldest first. A row that says the same as before is the same object, and isn't drawn again. */
  rowsOf: (messages: readonly Message[], today: number) => R[];
  renderRow: (row: R, highlight: boolean) => ReactNode;
  /** `renderRow` adds a card to it, of which the message itself says nothing. */
  hasCard?: (message: Message) => boolean;
  /** Above the very first message. */
  beginning: ReactNode;
  /** Below the newest one. */
  end: ReactElement | null;
  /** Takes the beginning's place while there is no message. */
  empty?: ReactNode;
  /** Fetches the messages before the oldest one. */
  onOlder?: (chatId: string) => void;
  /** Another message is the topmost in view. */
  onTopmost?: (message: Message) => void;
  /** What an open sheet is about: it stays in sight. */
  marked?: Message;
  night?: boolean;
  ref?: Ref<MessageListHandle>;
};

/** The messages of any chat, the newest at the bottom. How a row looks, and what stands around them, its owner says. */
export function MessageList<R extends Row>(props: Props<R>) {
  const {
    chatId,
    rowsOf,
    renderRow,
    hasCard,
    beginning,
    end,
    empty,
    onOlder = loadOlder,
    onTopmost,
    marked,
    night,
    ref,
  } = props;
  const meId = useSession((s) => s.user?.id ?? '');
  const list = useRef<LegendListRef>(null);
  useVoiceNotesOf(chatId);
  const shown = useShownMessages(chatId, list, onOlder);
  const { hasMore, isLoaded, showOlder, showUntil, onFirstVisible } = shown;
  const isEmpty = shown.messages.length === 0 || !isLoaded;
  const [isInPlace, arrive] = useInPlace(isEmpty);
  // A list that changes on its way to its end gets lost: for a moment, or a second, it showed nothing or what is older.
  const messages = useHeld(shown.messages, !isEmpty && !isInPlace);
  const [seen, onLayout] = useWhileSeen(rowsOf(messages, useToday()));
  // What is written meanwhile would push the marked message out of sight.
  const rows = useHeld(seen, marked !== undefined);

  const latest = useJumpToLatest(messages, meId, list);
  useNewestInView(chatId, list, {
    isEmpty: isEmpty && isLoaded,
    isInPlace: isInPlace && !isEmpty,
    follows: latest.follow === true,
  });
  const { highlighted, searching, jumpTo } = useJumpToMessage(chatId, showUntil, list);
  const zone = useTimeZone();
  const [pill] = useState(makeDayPill);
  const isScrolled = useStore(pill.shown, (s) => s.wasScrolled);
  const frame = useRef<View>(null);
  // Taken apart here: as long as refs are read out of something, the compiler leaves the whole list as it is.
  const { up, moved, markedRow, look } = useRoomForMarked(marked !== undefined, frame);
  const still = useReduceMotion((s) => s.on);
  const wide = useWide();
  // A phone shows nothing of a screen until all of it is drawn, and its messages take as long as the rest: those that
  // are held follow as it slides in.
  const [Following] = useState(() => (Platform.OS !== 'web' && !wide && isLoaded ? Soon : Fragment));
  useImperativeHandle(ref, () => ({ jumpTo }));

  if (isEmpty) {
    return (
      <NoMessages {...{ chatId, night, beginning, empty, end }}>
        {rows.map((row) => (
          <Fragment key={row.key}>{renderRow({ ...row, day: null }, false)}</Fragment>
        ))}
      </NoMessages>
    );
  }
  const shared: SharedByRows = {
    renderRow: renderRow as SharedByRows['renderRow'],
    highlighted: marked?.id ?? highlighted,
    markedId: marked?.id,
    markedRow,
    firstId: rows[0]?.message.id ?? null,
    hasMore,
    zone,
  };
  return (
    <View
      ref={frame}
      testID="messages"
      onLayout={(event) => {
        onLayout(event);
        const { layout } = event.nativeEvent;
        if (layout.height > 0) lastFrame = layout;
      }}
      style={styles.frame}
    >
      <Animated.View
        ref={moved}
        style={[
          styles.fill,
          { transform: [{ translateY: -up }] },
          { transitionProperty: 'transform', transitionDuration: still ? 0 : OPEN_MS },
        ]}
      >
        <SharedContext value={shared}>
          <BeginningContext value={beginning}>
            <Following>
              <LegendList
                ref={list}
                data={rows}
                keyExtractor={keyOf}
                renderItem={renderItem}
                estimatedItemSize={likely(rows, hasCard)}
                estimatedListSize={lastFrame}
                estimatedHeaderSize={TOP}
                drawDistance={isScrolled ? FAR_AHEAD : NEAR}
                // Without an average of its type, a row not yet laid out is a whole number of pixels high: no screen scrolls
                // by parts of one, and the rows in view would move by what is left over.
                getItemType={keyOf}
                recycleItems={false}
                alignItemsAtEnd
                initialScrollAtEnd
                onLoad={() => {
                  arrive();
                  noteShifts(list.current);
                }}
                maintainScrollAtEnd={latest.follow}
                maintainVisibleContentPosition
                ListHeaderComponent={
                  <ListTop chatId={chatId} hasMore={hasMore} day={rows[0]?.day ?? null} night={night} />
                }
                ListHeaderComponentStyle={styles.top}
                ListFooterComponent={end ?? <View />}
                ListFooterComponentStyle={styles.end}
                onStartReached={showOlder}
                onStartReachedThreshold={1}
                {...tapsWithKeyboard}
                {...dragHidesKeyboard}
                {...pill.listProps}
                onFirstVisibleItemChanged={({ item }) => {
                  pill.onFirstVisible(item);
                  onFirstVisible(item);
                  onTopmost?.(item.message);
                  readFrom(chatId, item.message.id, () => list.current?.getState().isFollowingEnd ?? true);
                }}
                onScroll={(event) => {
                  latest.onScroll(event);
                  pill.onScroll();
                  look();
                }}
                style={styles.fill}
                contentContainerStyle={sidewaysDrags}
              />
            </Following>
          </BeginningContext>
        </SharedContext>
      </Animated.View>
      <DayPill shown={pill.shown} />
      {searching && (
        <View role="progressbar" aria-label="Loading" pointerEvents="none" style={styles.searching}>
          <Spinner />
        </View>
      )}
      <JumpToLatestButton visible={latest.away} count={latest.count} onPress={latest.jump} night={night} />
    </View>
  );
}

/** So far beyond the screen rows are drawn. Most chats are only looked into, so few are until somebody scrolls. */
const NEAR = 50;
const FAR_AHEAD = 250;

/** What the last list was given: the next one fills it at once. */
let lastFrame: LayoutRectangle | undefined;

/** Not in the component, which the compiler would leave as it is: it sets that frame, too. */
const likely = (rows: Row[], hasCard: Props<Row>['hasCard']) => likelyHeight(rows, lastFrame?.width, hasCard);

const keyOf = ({ key }: Row) => key;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  frame: { flex: 1, overflow: 'hidden' },
  searching: { position: 'absolute', top: 12, alignSelf: 'center' },
  // Always equally high, so that no message moves when older ones are fetched and join. Browsers lay it out as text.
  top: {
    display: 'flex',
    flexDirection: 'column',
    height: TOP,
    justifyContent: 'flex-end',
    overflow: 'hidden',
  },
  end: { paddingBottom: 10 },
});
