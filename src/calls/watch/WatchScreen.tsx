import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Person, WatchState } from '@/core/records';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { hasTouchScreen } from '@/platform/touchScreen';
import { useWindowSize } from '@/platform/windowSize';
import { IconButton } from '@/ui/controls';
import { Reachable } from '@/ui/Reachable';
import { useBack } from '@/ui/useBack';
import type { CallTile } from '../engine/useCall';
import { CallChat } from './CallChat';
import { ControlLine } from './ControlLine';
import { FullBar, useFullBar } from './FullBar';
import { NewLines } from './NewLines';
import { newPlayerState } from './playerSync';
import { SharedVideo } from './SharedVideo';
import { StartWatchSheet } from './StartWatchSheet';
import { SMALL_VIDEO_GAP, smallVideo } from './smallVideo';
import { askStop, useSteering } from './useSteering';
import { WatchControls } from './WatchControls';
import { Talking, WatchMembers } from './WatchMembers';
import { WatchPill } from './WatchPill';
import { look } from './watchLook';

/** Over the whole window; out of sight; in a corner; with the people and the chat of the call below. */
export type WatchMode = 'full' | 'parked' | 'mini' | 'portrait';

type Shared = {
  watch: WatchState;
  meId: string;
  people: (id: string) => Person;
  tiles: CallTile[];
  conversationId: string;
};

type Props = Shared & {
  /** What stays free above and below. */
  top: number;
  bottom: number;
  mode: WatchMode;
  /** What the call has to say while the video covers its people. */
  notice?: ReactNode;
  onExitFull?: () => void;
  onMinimize?: () => void;
  onExpand?: () => void;
  /** Part of a page that scrolls. */
  embedded?: boolean;
};

/** The shared video of a call. All its forms show the same player, which goes on when they change. */
export function WatchScreen({
  embedded,
  mode,
  top,
  bottom,
  notice,
  onExitFull,
  onMinimize,
  onExpand,
  ...shared
}: Props) {
  const { watch, meId, people, tiles, conversationId } = shared;
  const form = embedded ? 'embedded' : mode;
  const [isChatWanted, setIsChatWanted] = useState(false);
  const beside = form === 'full' && isChatWanted ? BESIDE : 0;
  const { layer, box } = usePlaces(form, top, bottom, beside);
  const [player, setPlayer] = useState(newPlayerState);
  const [isChanging, setIsChanging] = useState(false);
  const steering = useSteering(watch, meId, people);
  const bar = useFullBar(form === 'full', isChanging, watch.seq);
  const isWriting = useKeyboardHeight() > 0;
  const insets = useSafeAreaInsets();

  const showsBar = form === 'full' && bar.isShown;
  const video = { watch, player, steering };
  const company = { tiles, people, nameOf: steering.nameOf };
  const rule = <ControlLine watch={watch} rule={steering.rule} isMine={watch.startedBy === meId} />;
  const stop = steering.maySteer && (
    <WatchPill label="Stop watching" about="Stop watching, for everyone" onPress={askStop} />
  );
  const talk = { chatId: conversationId, meId, nameOf: steering.nameOf };
  // On a phone its keyboard would cover half of it.
  const chat = <CallChat key={conversationId} {...talk} takesKeyboard={form === 'full' && !hasTouchScreen} />;
  return (
    <Reachable
      when={form !== 'parked'}
      pointerEvents={touches[form]}
      onPointerMove={form === 'full' ? bar.pointed : undefined}
      style={layer}
    >
      {form === 'full' && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={bar.isShown ? 'Hide video controls' : 'Show video controls'}
          onPress={bar.toggle}
          style={StyleSheet.absoluteFill}
        />
      )}
      <SharedVideo
        key="video"
        {...video}
        onPlayer={setPlayer}
        onTap={form === 'full' ? bar.toggle : form === 'mini' ? onExpand : undefined}
        isSmall={form === 'mini' || form === 'parked'}
        foot={showsBar ? bar.height : 0}
        style={box}
      />
      {form === 'mini' && (
        <IconButton
          name="fullscreen"
          label={`Make the video big again: ${watch.title}`}
          color="#FFFFFF"
          size={18}
          box={36}
          onPress={onExpand}
          style={[styles.expand, { top: top + 12, right: insets.right + 16 }]}
        />
      )}
      {form === 'full' && (
        <View
          pointerEvents="none"
          style={[styles.talking, { top: insets.top + 16, right: (beside || insets.right) + 16 }]}
        >
          <Talking {...company} />
        </View>
      )}
      {form === 'full' && beside === 0 && (
        <View
          pointerEvents="none"
          style={[styles.newLines, { top: insets.top + 16, left: insets.left + 16 }]}
        >
          <NewLines key={conversationId} {...talk} />
        </View>
      )}
      {form === 'full' && (
        <View
          pointerEvents="box-none"
          style={[
            styles.notice,
            { top: insets.top + 64, left: insets.left + 16, right: (beside || insets.right) + 16 },
          ]}
        >
          {notice}
        </View>
      )}
      {showsBar && (
        <FullBar
          {...video}
          bar={bar}
          right={beside}
          onChat={() => setIsChatWanted(true)}
          onChange={() => setIsChanging(true)}
          onExit={onExitFull}
        />
      )}
      {beside > 0 && <ChatBeside onClose={() => setIsChatWanted(false)}>{chat}</ChatBeside>}
      {form === 'embedded' && (
        <View style={styles.page}>
          <WatchControls {...video} />
          <View style={styles.row}>
            {rule}
            {steering.maySteer && <WatchPill label="Change video" onPress={() => setIsChanging(true)} />}
            {stop}
          </View>
        </View>
      )}
      {form === 'portrait' && (
        <View style={[styles.page, styles.below]}>
          {/* Above a phone's keyboard there is room for the chat only. */}
          {!isWriting && (
            <ScrollView style={styles.steers} contentContainerStyle={styles.page}>
              <WatchControls {...video} />
              <View style={styles.row}>
                <WatchMembers {...company} />
                <View style={styles.pills}>
                  {onMinimize && (
                    <WatchPill
                      label="See everyone"
                      about="Make the video small and see everyone"
                      onPress={onMinimize}
                    />
                  )}
                  {stop}
                </View>
              </View>
              {/* Last, since large texts leave no room for all of it. */}
              <View style={styles.row}>{rule}</View>
            </ScrollView>
          )}
          {notice}
          {chat}
        </View>
      )}
      {isChanging && <StartWatchSheet changing onClose={() => setIsChanging(false)} />}
    </Reachable>
  );
}

type BesideProps = { onClose: () => void; children: ReactNode };

function ChatBeside({ onClose, children }: BesideProps) {
  const { top, right, bottom } = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  useBack(onClose);
  return (
    <View
      style={[
        styles.beside,
        { paddingTop: top + 4, paddingRight: right + 12, paddingBottom: keyboard + bottom + 10 },
      ]}
    >
      <IconButton name="close" label="Close the chat" color={look.ink} box={40} onPress={onClose} />
      {children}
    </View>
  );
}

const NO_TILES: CallTile[] = [];

/** The same within a page that scrolls, and shows the people and the chat of the call by itself. */
export const WatchPortrait = (shared: Pick<Shared, 'watch' | 'meId' | 'people'>) => (
  <WatchScreen {...shared} tiles={NO_TILES} conversationId="" top={0} bottom={0} mode="portrait" embedded />
);

type Form = WatchMode | 'embedded';

const touches = {
  full: 'auto',
  parked: 'none',
  mini: 'box-none',
  portrait: 'auto',
  embedded: 'auto',
} as const;

const WIDE = 16 / 9;
/** How wide the chat is beside a video that fills the window. */
const BESIDE = 300;
/** What an upright video leaves free below it, on a low phone, too: for the chat, and for what steers. */
const CHAT = 128;
const STEERS = 112;
const ABOVE_KEYBOARD = 8;

/** Where the whole of it stands, and where in it the video. `beside`: how much of a full window the chat takes. */
function usePlaces(
  form: Form,
  top: number,
  bottom: number,
  beside: number,
): { layer: ViewStyle; box: ViewStyle } {
  const { width, height } = useWindowSize();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  const sized = (wide: number) => ({ width: wide, height: wide / WIDE });
  switch (form) {
    case 'full':
      return {
        layer: { ...styles.full, paddingRight: beside },
        box: sized(Math.min(width - beside, height * WIDE)),
      };
    case 'parked':
      return { layer: styles.parked, box: styles.parkedVideo };
    case 'mini': {
      const place = { ...smallVideo(width), top: top + SMALL_VIDEO_GAP, right: insets.right + 12 };
      return { layer: StyleSheet.absoluteFill, box: { ...styles.mini, ...place } };
    }
    case 'portrait': {
      const foot = keyboard > 0 ? keyboard + insets.bottom + ABOVE_KEYBOARD : bottom;
      const room = height - top - foot - CHAT - (keyboard > 0 ? 0 : STEERS);
      return {
        layer: { ...styles.portrait, top, bottom: foot },
        box: { ...sized(Math.max(0, Math.min(width, room * WIDE))), alignSelf: 'center' },
      };
    }
    case 'embedded':
      return { layer: styles.embedded, box: styles.embeddedVideo };
  }
}

const styles = StyleSheet.create({
  full: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#000000',
  },
  parked: { position: 'absolute', left: 0, top: 0, width: 1, height: 1, opacity: 0 },
  parkedVideo: { position: 'absolute', left: -4, top: -4, width: 2, height: 2 },
  mini: {
    position: 'absolute',
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(245,237,230,0.3)',
    boxShadow: '0 8px 24px rgba(0,0,0,0.5)',
  },
  portrait: { position: 'absolute', left: 0, right: 0 },
  embedded: { gap: 10 },
  embeddedVideo: { width: '100%', aspectRatio: WIDE, borderRadius: 16 },
  expand: { position: 'absolute', borderRadius: 18, backgroundColor: 'rgba(18,12,10,0.6)' },
  talking: { position: 'absolute', alignItems: 'flex-end', gap: 8 },
  newLines: { position: 'absolute', maxWidth: '45%' },
  notice: { position: 'absolute' },
  beside: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    width: BESIDE,
    paddingLeft: 12,
    backgroundColor: '#120C0A',
  },
  page: { gap: 8 },
  below: { flex: 1, paddingTop: 6, paddingHorizontal: 16 },
  // In a low window they scroll, and the chat keeps its place.
  steers: { flexGrow: 0, flexShrink: 1 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  pills: { gap: 6 },
});
