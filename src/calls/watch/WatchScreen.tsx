/*
 * Lays out the shared video of a call in each of its forms: embedded in a page, upright with the
 * chat below, full, small in a corner, or parked. One `SharedVideo` is rendered in all of them,
 * and the form decides only what stands around it. The player reports its state upwards through
 * `onPlayer`, and that state goes down again, with the watch state and the steering, to the
 * controls. Whether the chat is wanted and whether another video is being chosen are kept here, so
 * they outlast a change of form.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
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
import { OverFull } from './OverFull';
import { newPlayerState } from './playerSync';
import { SharedVideo } from './SharedVideo';
import { StartWatchSheet } from './StartWatchSheet';
import { askStop, useSteering } from './useSteering';
import { WatchControls } from './WatchControls';
import { WatchMembers } from './WatchMembers';
import { WatchPill } from './WatchPill';
import { look } from './watchLook';
import { BESIDE, touches, useWatchPlaces, type WatchMode } from './watchPlaces';

/** In a window lower than this, a page has room for what ends the video, but not for who may pause it above that. */
const LOW = 600;

/**
 * What `WatchScreen` takes apart for its own use in any form. `WatchPortrait` asks its caller for
 * the first three only and fills in the rest.
 */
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
  /**
   * Has no effect on the layout when `embedded` is set.
   */
  mode: WatchMode;
  /** What the call has to say while the video covers its people. */
  notice?: ReactNode;
  onExitFull?: () => void;
  /**
   * Without it the pill that makes the video small is left out.
   */
  onMinimize?: () => void;
  /**
   * Runs from a tap on the small video as well as from the button in its corner.
   */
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
  // Embedded goes before the mode: `WatchPortrait` passes "portrait" too, and would otherwise get
  // a chat without a conversation.
  const form = embedded ? 'embedded' : mode;
  // Leaving the full form doesn't reset it, so a chat that was open beside the video is there
  // again on the next return to full.
  const [isChatWanted, setIsChatWanted] = useState(false);
  // Nothing but the full form gives up width to the chat. The same number goes to the places, the
  // bar and `OverFull`, so all of them make room together.
  const beside = form === 'full' && isChatWanted ? BESIDE : 0;
  const { layer, box } = useWatchPlaces(form, top, bottom, beside);
  // Held here and not in the player, because controls outside of it show the same state.
  const [player, setPlayer] = useState(newPlayerState);
  const [isChanging, setIsChanging] = useState(false);
  // Called once and handed down: it counts refused presses itself, so a second call elsewhere
  // would not show the caption for a press made here.
  const steering = useSteering(watch, meId, people);
  // Hooks must run on every render, so the form goes in as a flag instead of the call being
  // skipped.
  const bar = useFullBar(form === 'full', isChanging, watch.seq);
  // In the upright form this takes the controls away while somebody types, and the chat stays.
  const isWriting = useKeyboardHeight() > 0;
  const insets = useSafeAreaInsets();
  const isLow = useWindowSize().height < LOW;

  // Decides both on the bar and on the `foot` that the video gets, so no space is kept for a bar
  // that is hidden.
  const showsBar = form === 'full' && bar.isShown;
  const video = { watch, player, steering };
  const company = { tiles, people, nameOf: steering.nameOf };
  const rule = <ControlLine watch={watch} rule={steering.rule} isMine={watch.startedBy === meId} />;
  // Is `false` for whoever may not steer, which React renders as nothing. The press only asks:
  // `askStop` ends the video after a yes, and drops the question if another video has come
  // meanwhile.
  const stop = steering.maySteer && (
    <WatchPill label="Stop watching" about="Stop watching, for everyone" onPress={askStop} />
  );
  // On a phone its keyboard would cover half of it.
  const isFull = form === 'full';
  // Made once and placed beside the full video or below the upright one, never both, as there is
  // one form at a time. The key starts it afresh for another conversation, so nothing it holds is
  // carried over.
  const chat = (
    <CallChat
      key={conversationId}
      chatId={conversationId}
      meId={meId}
      nameOf={steering.nameOf}
      isNamed={isFull}
      takesKeyboard={isFull && !hasTouchScreen}
    />
  );
  // Later children lie above earlier ones where they overlap, so the button that fills the full
  // form stays behind the video and the bar. `SharedVideo` has a fixed key and no condition around
  // it: if it were moved into one of the branches, a change of form would mount a new player and
  // load the video again.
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
        <OverFull beside={beside} company={company}>
          {notice}
        </OverFull>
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
          <View style={[styles.row, isLow && styles.lastFirst]}>
            {rule}
            {steering.maySteer && (
              <View style={styles.row}>
                <WatchPill label="Change video" onPress={() => setIsChanging(true)} />
                {stop}
              </View>
            )}
          </View>
        </View>
      )}
      {form === 'portrait' && (
        <View style={[styles.page, styles.below]}>
          {/* Above a phone's keyboard there is room for the chat only. */}
          {!isWriting && (
            <ScrollView style={styles.steers} contentContainerStyle={styles.page}>
              <WatchControls {...video} />
              <View style={[styles.row, styles.people]}>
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

/**
 * A component of its own because hooks can't be called under a condition: `useBack` has `onClose`
 * only while the chat is open. The keyboard's height is added to the padding below; with a
 * keyboard of 300 and an inset of 20 that makes 330.
 */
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

/**
 * One array for every render, where `[]` written in place would be a new one each time.
 */
const NO_TILES: CallTile[] = [];

/** The same within a page that scrolls, and shows the people and the chat of the call by itself. */
export const WatchPortrait = (shared: Pick<Shared, 'watch' | 'meId' | 'people'>) => (
  <WatchScreen {...shared} tiles={NO_TILES} conversationId="" top={0} bottom={0} mode="portrait" embedded />
);

/**
 * Padding counts within a width in React Native: of `BESIDE`, the chat gets 24 less, and the inset
 * at the right less again. In a low window `lastFirst` stacks wrapped lines from the bottom up, so
 * the pills come above the rule.
 */
const styles = StyleSheet.create({
  expand: { position: 'absolute', borderRadius: 18, backgroundColor: 'rgba(18,12,10,0.6)' },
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
  row: { maxWidth: '100%', flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  lastFirst: { flexWrap: 'wrap-reverse' },
  // Where the pills beside them are cut, they aren't.
  people: { alignItems: 'flex-start' },
  pills: { gap: 6 },
});
