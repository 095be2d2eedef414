/*
 * Draws the bar at the top of the call screen: the way back, a title with a line of status below
 * it, and one button at the right. CallHeader works out from the store, the chat and the watched
 * video which button fits and whether the bar lies over a picture. While a video is watched,
 * Watching takes the place of StatusLine, whose words come from statusText.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { timer } from '@/core/format';
import type { Call, WatchState } from '@/core/records';
import { skipTab } from '@/platform/buttons';
import { canControlWatch, chatTitle } from '@/rules';
import { useNow } from '@/ui/clocks';
import { IconButton, Text } from '@/ui/controls';
import { call as palette } from '@/ui/theme';
import { useCall } from '../engine/useCall';
import { UnlessLost } from '../UnlessLost';
import {
  firstRemote,
  isAnswered,
  isIn,
  joinedCount,
  ringingIds,
  sharing,
  useCallChat,
  useMyId,
} from './callFacts';
import { useCallSpace } from './useCallSpace';

type Props = {
  /** The video that the call watches. */
  watch: WatchState | null;
  onLeave: () => void;
  onAdd: () => void;
  onChangeVideo: () => void;
  /**
   * Reached by holding the title for 600 ms.
   */
  onDiagnostics: () => void;
};

export function CallHeader({ watch, onLeave, onAdd, onChangeVideo, onDiagnostics }: Props) {
  const chat = useCallChat();
  const isGroup = chat?.kind === 'group';
  const { landscape, insets } = useCallSpace();
  const overScreen = useCall((s) => sharing(s.tiles) !== undefined);
  // The partner's camera counts only in a direct call without a shared screen.
  const overPartner = useCall((s) => Boolean(firstRemote(s.tiles)?.camera)) && !isGroup && !overScreen;
  const meId = useMyId();
  // In a group it is enough to be in the call, even while it still rings. A direct call must be
  // ongoing and its chat known, since adding somebody turns it into a group. The selector gives a
  // boolean, so other changes to the call don't draw the header again through it.
  const canAdd = useCall(
    ({ call }) => call !== null && isIn(call, meId) && (isGroup || (call.status === 'ongoing' && !!chat)),
  );
  // A shared screen counts as lying under the bar only in landscape; the partner's camera does so
  // either way. Then the bar gets a dark backing and its text a shadow.
  const isOver = overPartner || (landscape && overScreen);
  // The button at the right is chosen in order: changing the video for whoever may control it,
  // else adding people, else an empty view that holds the place. Somebody who watches without
  // control can therefore still add people.
  return (
    <View
      style={[
        styles.bar,
        { paddingTop: insets.top, paddingLeft: insets.left, paddingRight: insets.right },
        isOver && styles.overVideo,
      ]}
    >
      <View style={[styles.row, { height: landscape ? 48 : 60 }]}>
        <IconButton
          name="chevronDown"
          label="Back to chat, call keeps going"
          color={palette.ink}
          size={26}
          onPress={onLeave}
        />
        <Pressable {...skipTab} delayLongPress={600} onLongPress={onDiagnostics} style={styles.middle}>
          <Text
            weight="bold"
            size={17}
            numberOfLines={1}
            maxFontSizeMultiplier={1.3}
            accessibilityRole="header"
            level={1}
            style={[styles.title, isOver && styles.readable]}
          >
            {chat ? chatTitle(chat) : 'Call'}
          </Text>
          {watch ? <Watching /> : <StatusLine isGroup={isGroup} isOver={isOver} />}
        </Pressable>
        {watch && meId && canControlWatch(watch, meId) ? (
          <IconButton name="swapVideo" label="Change video" color={palette.ink} onPress={onChangeVideo} />
        ) : canAdd ? (
          <IconButton name="addPerson" label="Add people to call" color={palette.ink} onPress={onAdd} />
        ) : (
          <View style={styles.noButton} />
        )}
      </View>
    </View>
  );
}

function Watching() {
  const joined = useCall((s) => (s.call ? joinedCount(s.call) : 0));
  return (
    <Text size={14} weight="bold" numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.watching}>
      <UnlessLost>{`Watching together · ${joined}`}</UnlessLost>
    </Text>
  );
}

/** Alone with the clock, so that a second that passes draws one line. */
function StatusLine({ isGroup, isOver }: { isGroup: boolean; isOver: boolean }) {
  const now = useNow();
  const call = useCall((s) => s.call);
  // Looks at the tiles as well as the call, so it can be true before the call carries its answer
  // time.
  const answered = useCall((s) => isAnswered(s.call, s.tiles));
  const meId = useMyId();
  return (
    <Text
      size={14}
      numberOfLines={1}
      maxFontSizeMultiplier={1.3}
      style={[styles.status, isOver && styles.readable]}
    >
      <UnlessLost>{call ? statusText(call, { answered, isGroup, meId, now }) : 'Connecting…'}</UnlessLost>
    </Text>
  );
}

type Seen = { answered: boolean; isGroup: boolean; meId?: string; now: number };

/**
 * The order decides: answered comes first, then a direct call that rings, then a group by how many
 * are rung.
 */
function statusText(call: Call, { answered, isGroup, meId, now }: Seen) {
  if (answered) {
    // Without an answer time the clock counts from when the call was created. With two of three
    // members joined after 65 seconds, a group reads "2 of 3 joined · 1:05" and a direct call just
    // "1:05".
    const clock = timer(call.answeredAt ?? call.createdAt, now);
    return isGroup ? `${joinedCount(call)} of ${call.members.length} joined · ${clock}` : clock;
  }
  if (!isGroup) return 'Ringing…';
  // One person rung gives "Ringing 1 person…", three give "Ringing 3 people…".
  const rung = ringingIds(call, meId).length;
  if (rung === 0) return 'Nobody has picked up';
  return `Ringing ${rung} ${rung === 1 ? 'person' : 'people'}…`;
}

/**
 * The bar is positioned absolutely and takes no room in the layout, so what lies below must keep
 * clear of it by itself.
 */
const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, left: 0, right: 0 },
  overVideo: { backgroundColor: 'rgba(18,13,11,0.45)' },
  /** Whatever the video shows there. */
  readable: { color: palette.ink, textShadowColor: '#000000', textShadowRadius: 6 },
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 6 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', alignSelf: 'stretch', cursor: 'auto' },
  title: { color: palette.ink },
  status: { color: palette.muted, fontVariant: ['tabular-nums'] },
  watching: { color: palette.glow, textShadowColor: '#000000', textShadowRadius: 6 },
  noButton: { width: 48 },
});
