import { usePathname } from 'expo-router';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { hangUp } from '@/calls/engine/leave';
import { setCamera } from '@/calls/engine/media';
import { useCall } from '@/calls/engine/useCall';
import { useMicButton } from '@/calls/useMicButton';
import { haptic } from '@/core/device/haptic';
import { firstNameOf } from '@/core/format';
import { useStore } from '@/core/stores/store';
import { openVoice } from '@/navigation';
import { CallVideo } from '@/platform/CallVideo';
import { inSentence } from '@/rules';
import { IconButton, Text } from '@/ui/controls';
import { Face } from '@/ui/night/Face';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { Live } from '@/ui/night/Live';
import { N } from '@/ui/night/palette';
import { useIdsHere, useSharedScreen } from './voiceHere';

type Props = {
  /**
   * Above the tab bar; at the foot of a wide window's nebulas, above which my microphone has its button already; or in
   * a sheet that covers both, which has no room for more than the bar.
   */
  place?: 'tabs' | 'column' | 'sheet';
  /** Before the call's screen opens. */
  onOpen?: () => void;
};

/** Keeps the voice nebula that I'm in within reach. */
export function VoiceBar({ place = 'tabs', onOpen }: Props) {
  const path = usePathname();
  const { bottom } = useSafeAreaInsets();
  // Voice counts only together with a call: one without the other gives null, and no bar.
  // VoiceBarRoom asks the same, so that bar and room come and go together.
  const voice = useCall((s) => (s.call ? s.voice : null));
  const shared = useSharedScreen();
  // Stays below the hooks, because React needs them to run in the same order on every render.
  if (!voice || path === '/constellations/voice') return null;
  function open() {
    onOpen?.();
    openVoice();
  }
  return (
    <View
      pointerEvents="box-none"
      style={[styles.place, styles[place], place === 'column' && { paddingBottom: bottom + 10 }]}
    >
      {shared && place !== 'sheet' && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Shared screen. Open voice"
          onPress={open}
          style={styles.screen}
        >
          <CallVideo contain track={shared.track} style={StyleSheet.absoluteFill} />
          <View style={styles.live}>
            <Live small />
          </View>
        </Pressable>
      )}
      <View style={styles.bar}>
        <Where nebula={voice.nebulaName} constellation={voice.constellationName} onOpen={open} />
        <CameraButton />
        {place !== 'column' && <MuteButton />}
        <IconButton
          name="hangup"
          label={`Leave ${voice.nebulaName}`}
          box={44}
          color="#FFFFFF"
          onPress={() => {
            haptic.medium();
            hangUp();
          }}
          style={[styles.round, { backgroundColor: N.red }]}
        />
      </View>
    </View>
  );
}

/**
 * 68 is the bar's minimum height of 58 plus the 10 of padding below it in place. The styles use
 * SCREEN and GAP directly but not HEIGHT, so a change to the bar's height or that padding has to
 * be made here, too.
 */
const HEIGHT = 68;
const SCREEN = 84;
const GAP = 10;

/** Ends whatever scrolls beneath the bar, so that its last rows can be reached. */
export function VoiceBarRoom() {
  const isInVoice = useCall(({ call, voice }) => call !== null && voice !== null);
  const shared = useSharedScreen();
  // 68 for the bar alone, and 68 + 10 + 84 = 162 with a shared screen above it. Outside voice the
  // result is false, which React draws as nothing.
  return isInVoice && <View style={{ height: HEIGHT + (shared ? GAP + SCREEN : 0) }} />;
}

type WhereProps = { nebula: string; constellation: string; onOpen: () => void };

function Where({ nebula, constellation, onOpen }: WhereProps) {
  const count = useIdsHere().length;
  // The first tile in order wins when several people talk. My own voice is left out, as is a tile
  // marked as speaking while its microphone is muted. Selecting the id instead of the tile keeps
  // the result equal while other things about that tile change.
  const talkerId = useCall((s) => s.tiles.find((one) => one.speaking && !one.micMuted && !one.local)?.userId);
  // A talker who isn't in the people store counts as nobody talking, and the line below the name
  // falls back to the number of people.
  const talker = useStore((s) => (talkerId === undefined ? undefined : s.people[talkerId]));
  const talks = talker && `${talker.displayName} talking`;
  // Missing parts drop out, so this gives "Steps, Street, Ana Ito talking", or "Steps, Street"
  // when nobody talks. The visible line uses the first name alone.
  const name = [nebula, constellation, talks].filter(Boolean).join(', ');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`In voice: ${name}. Open voice`}
      onPress={onOpen}
      style={({ pressed }) => [styles.where, pressed && { opacity: 0.7 }]}
    >
      {talker ? (
        <Face user={talker} size={34} ring={`0 0 0 2px ${N.amber}`} />
      ) : (
        <View style={styles.glyph}>
          <SpeakerGlyph size={18} waves={2} color={N.greenText} />
        </View>
      )}
      <View style={styles.lines}>
        <Text size={14} weight="bold" numberOfLines={1}>
          {nebula}
        </Text>
        <Text size={12} numberOfLines={1} style={{ color: '#a7e0bf' }}>
          {inSentence(constellation)} · {talker ? `${firstNameOf(talker)} talking` : `${count} in voice`}
        </Text>
      </View>
    </Pressable>
  );
}

/** Only while it's on: nobody is seen without knowing it. */
function CameraButton() {
  // The button can only turn the camera off, and it's gone as soon as cameraOn is false.
  const cameraOn = useCall((s) => s.cameraOn);
  if (!cameraOn) return null;
  return (
    <IconButton
      name="video"
      label="Turn camera off"
      box={44}
      color={N.amber}
      onPress={() => {
        haptic.light();
        setCamera(false);
      }}
    />
  );
}

function MuteButton() {
  // Takes onPress out of the hook's result, so that press can add the haptic before it and the
  // rest can go to the button as props.
  const { onPress, ...mic } = useMicButton('');
  function press() {
    haptic.light();
    onPress();
  }
  // The spread comes first, so the box, color and onPress given here win over what the hook may
  // bring.
  return <IconButton {...mic} box={44} color={N.ink} onPress={press} />;
}

/**
 * In tabs the bar is absolute, with its foot at the upper edge of its parent, so it takes no room
 * in the layout and covers what lies there. In column and sheet it stays in the flow. The 56 of
 * where plus the bar's two borders of 1 make up its 58.
 */
const styles = StyleSheet.create({
  place: { paddingBottom: 10, gap: GAP },
  tabs: { position: 'absolute', left: 10, right: 10, bottom: '100%' },
  column: { paddingTop: 10, paddingHorizontal: 8 },
  sheet: { paddingHorizontal: 10 },
  screen: {
    width: 150,
    height: SCREEN,
    alignSelf: 'flex-end',
    marginRight: 4,
    borderRadius: 14,
    overflow: 'hidden',
    backgroundColor: '#000000',
  },
  live: { position: 'absolute', left: 6, top: 6 },
  bar: {
    width: '100%',
    maxWidth: 620,
    alignSelf: 'center',
    minHeight: 58,
    paddingLeft: 12,
    paddingRight: 7,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: N.greenEdge,
    backgroundColor: N.greenDeep,
  },
  where: { flex: 1, minWidth: 0, minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 10 },
  glyph: {
    width: 34,
    height: 34,
    borderRadius: 17,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(111,211,154,0.16)',
  },
  lines: { flex: 1, minWidth: 0 },
  round: { borderRadius: 22 },
});
