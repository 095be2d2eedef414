/*
 * Shows one friend's broadcast full screen, from the offer to watch through to its end. The
 * broadcast hook supplies the state, and that state decides what the body shows and whether the
 * header has a live pill and a line about the broadcast. The header's sound and leave buttons stay
 * in every state. The host may be unknown, so each place that names them has words to fall back
 * on.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { wholeName } from '@/core/format';
import type { Broadcast, Person } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { CallVideo } from '@/platform/CallVideo';
import { SystemBars } from '@/platform/SystemBars';
import { inSentence } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { backOr } from '@/ui/backOr';
import { useNow } from '@/ui/clocks';
import { Button, IconButton, Spinner, Text } from '@/ui/controls';
import { LivePill } from '@/ui/LivePill';
import { call, ThemeOverride } from '@/ui/theme';
import { useBroadcast } from './useBroadcast';

/**
 * Outside the component because both the header's button and the one shown after the end use it.
 */
const leave = () => backOr('/chats');

/** The screen that a friend shows to all their friends. */
export function WatchLive({ hostId }: { hostId: string }) {
  const insets = useSafeAreaInsets();
  // The friends list comes first, then the other known people. If neither has the id, host is
  // undefined, and the title reads "Broadcast" with no avatar beside it.
  const host = useStore((s) => s.friends.friends.find(({ id }) => id === hostId) ?? s.people[hostId]);
  // The sound belongs to the header; the rest stays together and is spread into the body.
  const { muted, setMuted, ...live } = useBroadcast(hostId);
  return (
    <ThemeOverride mode="dark">
      <SystemBars ink="light" />
      <View style={[styles.screen, { paddingTop: insets.top, paddingBottom: insets.bottom }]}>
        <View style={[styles.header, { marginLeft: insets.left, marginRight: insets.right }]}>
          {host && <Avatar user={host} size={40} />}
          <View style={styles.about}>
            <View style={styles.name}>
              <Text display size={17} numberOfLines={1} accessibilityRole="header" style={styles.title}>
                {host?.displayName ?? 'Broadcast'}
              </Text>
              {(live.state === 'watching' || live.state === 'waiting') && <LivePill />}
            </View>
            {live.state !== 'ended' && <About broadcast={live.broadcast} />}
          </View>
          <IconButton
            name={muted ? 'speakerOff' : 'speaker'}
            label={muted ? 'Unmute' : 'Mute'}
            box={44}
            color={call.ink}
            onPress={() => setMuted(!muted)}
            style={styles.sound}
          />
          <Button compact kind="secondary" label="Leave" onPress={leave} />
        </View>
        <View style={styles.body}>
          <Body {...live} host={host} />
        </View>
      </View>
    </ThemeOverride>
  );
}

/**
 * How often the age is worked out again. It is shown in whole minutes, so a new minute appears
 * about 20 seconds late at worst.
 */
const AGE_MS = 20_000;

/**
 * Without a broadcast record there is only the one general phrase: no age and no count of viewers.
 */
function About({ broadcast }: { broadcast?: Broadcast }) {
  const now = useNow(AGE_MS);
  const parts = [broadcast?.title || 'Sharing their screen'];
  if (broadcast) {
    // Rounded down: 59 seconds give 0 and read "just started", 150 seconds give 2 and read "2
    // min". If this device's clock is behind the start time the result is negative, which also
    // reads "just started".
    const minutes = Math.floor((now - Date.parse(broadcast.startedAt)) / 60_000);
    parts.push(minutes < 1 ? 'just started' : `${minutes} min`, `${broadcast.viewers} watching`);
  }
  // The space before each dot doesn't break, so when the text wraps, the dot stays at the end of
  // the line and the next part begins the new one.
  return (
    <Text size={13} numberOfLines={2} style={styles.muted}>
      {parts.join('\u00A0· ')}
    </Text>
  );
}

/**
 * Taken from the hook's own return type, so a change there shows up here when types are checked.
 */
type BodyProps = Pick<ReturnType<typeof useBroadcast>, 'state' | 'watch' | 'screen' | 'problem'> & {
  host?: Person;
};

function Body({ state, watch, screen, problem, host }: BodyProps) {
  // Both are needed: watching can be the state before a track is there, and then the waiting
  // message below is shown instead. The video fills the body and is read out as a single image.
  if (state === 'watching' && screen) {
    return (
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={host ? `${host.displayName}'s screen` : 'Their screen'}
        style={StyleSheet.absoluteFill}
      >
        <CallVideo track={screen} contain style={StyleSheet.absoluteFill} />
      </View>
    );
  }
  // One live region holds all the messages, so a screen reader hears the change from joining to
  // waiting to ended. The last branch takes whatever has no branch of its own: joining has its own
  // word, and anything else, such as watching without a track, reads as waiting for the screen.
  return (
    <View accessibilityLiveRegion="polite" style={styles.message}>
      {state === 'ended' ? (
        <>
          <Text display size={20} style={styles.line}>
            The broadcast ended
          </Text>
          <Button compact kind="secondary" label="Back to chats" onPress={leave} />
        </>
      ) : state === 'asking' ? (
        <>
          <Text
            style={styles.line}
          >{`${host ? inSentence(wholeName(host)) : 'Somebody'} is sharing their screen.`}</Text>
          <Button compact label="Watch" onPress={watch} />
        </>
      ) : state === 'problem' ? (
        <Text style={styles.line}>{problem}</Text>
      ) : (
        <>
          <Spinner color={call.glow} />
          <Text style={[styles.line, styles.muted]}>
            {state === 'joining' ? 'Joining…' : 'Waiting for the screen…'}
          </Text>
        </>
      )}
    </View>
  );
}

/**
 * The body's flex gives the video its room: it is positioned absolutely and adds no height of its
 * own. In the header, the zero minWidth lets a long name shorten instead of pushing the buttons
 * out.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: call.bg },
  header: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  about: { flex: 1, minWidth: 0 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flexShrink: 1, color: call.ink },
  muted: { color: call.muted },
  sound: { borderRadius: 22, backgroundColor: call.button },
  body: { flex: 1, backgroundColor: '#000000' },
  message: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 32 },
  line: { color: call.ink, textAlign: 'center' },
});
