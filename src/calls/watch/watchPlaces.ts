import { StyleSheet, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/platform/keyboardHeight';
import { useWindowSize } from '@/platform/windowSize';
import { SMALL_VIDEO_GAP, smallVideo } from './smallVideo';

/** Over the whole window; out of sight; in a corner; with the people and the chat of the call below. */
export type WatchMode = 'full' | 'parked' | 'mini' | 'portrait';

type Form = WatchMode | 'embedded';

/** Which of its touches each form takes. */
export const touches = {
  full: 'auto',
  parked: 'none',
  mini: 'box-none',
  portrait: 'auto',
  embedded: 'auto',
} as const;

const WIDE = 16 / 9;
/** How wide the chat is beside a video that fills the window. */
export const BESIDE = 300;
/** What an upright video leaves free below it, on a low phone, too: for the chat, and for what steers. */
const CHAT = 128;
const STEERS = 112;
const ABOVE_KEYBOARD = 8;

/** Where the shared video's screen stands, and where in it the video. `beside`: how much of a full window the chat takes. */
export function useWatchPlaces(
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
});
