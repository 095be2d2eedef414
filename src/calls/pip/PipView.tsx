/*
 * Fills the small window with one person of the call. The tile and its kind of video come from
 * featured; without a video, Face draws an avatar, a name and the time instead. Everything is read
 * from stores, so the picture changes by itself as people share, speak or leave, and the time
 * moves on with a timer that runs only while it is mounted.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { timer } from '@/core/format';
import type { Call } from '@/core/records';
import { serverNow } from '@/core/serverTime';
import { useStore } from '@/core/stores/store';
import { CallVideo } from '@/platform/CallVideo';
import { timers } from '@/platform/steadyTimers';
import { chatTitle } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { call as palette } from '@/ui/theme';
import { useCall } from '../engine/useCall';
import { useCallChat, useMyId } from '../screen/callFacts';
import { featured } from './featured';

/** What the small window shows of a call: a video, or else a face and the time. */
export function PipView() {
  const tiles = useCall((s) => s.tiles);
  const { tile, video } = featured(tiles);
  // The kind of video is also the name of the tile's field that holds it. With null there is no
  // track, and the face is drawn.
  const track = video && tile?.[video];
  return (
    <View style={styles.window}>
      {track ? (
        <CallVideo track={track} contain={video === 'screen'} style={StyleSheet.absoluteFill} />
      ) : (
        <Face userId={tile?.userId} />
      )}
    </View>
  );
}

function Face({ userId }: { userId?: string }) {
  const { width, height } = useWindowDimensions();
  const chat = useCallChat();
  const known = useStore((s) => (userId === undefined ? undefined : s.people[userId]));
  // While nobody else has a tile, the chat's partner stands in. With a tile, only the people store
  // is asked, and someone unknown there gets no avatar and the chat's title as name.
  const person = userId === undefined ? chat?.partner : known;
  const call = useCall((s) => s.call);
  return (
    <>
      {person && <Avatar user={person} size={Math.min(width, height) / 2} />}
      <Text
        size={13}
        weight="bold"
        numberOfLines={1}
        allowFontScaling={false}
        style={[styles.name, { maxWidth: width - 12 }]}
      >
        {person?.displayName ?? (chat ? chatTitle(chat) : 'Call')}
      </Text>
      {call && <Time call={call} />}
    </>
  );
}

function Time({ call }: { call: Call }) {
  const now = useSteadyNow();
  const meId = useMyId();
  // Somebody may have joined before the answer time is known: then the line stays empty, as
  // neither a clock nor "Ringing…" would be true.
  const hasOthers = call.members.some(({ userId, state }) => userId !== meId && state === 'joined');
  return (
    <Text size={11} allowFontScaling={false} style={styles.time}>
      {call.answeredAt ? timer(call.answeredAt, now) : hasOthers ? '' : 'Ringing…'}
    </Text>
  );
}

/** Of all windows only the small one is drawn while the phone holds the language's own timers. */
function useSteadyNow() {
  // The function itself is handed over, so React calls it for the first render only.
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    const timer = timers.setInterval(() => setNow(serverNow()), 1000);
    return () => timers.clearInterval(timer);
  }, []);
  return now;
}

const styles = StyleSheet.create({
  window: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    backgroundColor: palette.bg,
  },
  name: { color: palette.ink },
  time: { color: 'rgba(255,255,255,0.7)', fontVariant: ['tabular-nums'] },
});
