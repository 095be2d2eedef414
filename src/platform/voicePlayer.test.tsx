/*
 * Plays a note through the phone's `openVoice` with the native module and `expo-audio` mocked. The
 * fake player reports each change at once through `mockPhone.tellPlayer`, and the test pulls the
 * headphones out by calling `mockPhone.unplug`.
 */
import { openVoice } from './voicePlayer';

type Tell = (status: object) => void;

const mockPhone = { tellPlayer: (() => {}) as Tell, unplug() {}, staysOn: false };
jest.mock('./nativeModule', () => ({
  nativeModule: {
    addListener(_: string, unplug: () => void) {
      mockPhone.unplug = unplug;
      return { remove() {} };
    },
    keepScreenOn(on: boolean) {
      mockPhone.staysOn = on;
    },
  },
}));
jest.mock('expo-audio', () => ({
  setAudioModeAsync: async () => {},
  createAudioPlayer() {
    const tell = (playing: boolean) =>
      mockPhone.tellPlayer({ isLoaded: true, playing, currentTime: 1, duration: 9 });
    return {
      addListener(_: string, listener: Tell) {
        mockPhone.tellPlayer = listener;
      },
      play: () => tell(true),
      pause: () => tell(false),
      setPlaybackRate() {},
    };
  },
}));

test('the screen stays on for a voice note, which pauses when the headphones are pulled out', async () => {
  const paused = jest.fn();
  const nothing = () => {};
  const player = openVoice(
    { uri: 'note' },
    { ready: nothing, heard: nothing, ended: nothing, failed: nothing, paused },
  );
  // Playing starts only after the audio mode is set, so without the wait the screen wouldn't be on
  // yet.
  await player.play(1);
  expect(mockPhone.staysOn).toBe(true);
  mockPhone.unplug();
  expect(mockPhone.staysOn).toBe(false);
  // The first pull already ended the wish to play, so this one must not report a second pause.
  mockPhone.unplug();
  expect(paused).toHaveBeenCalledTimes(1);
});
