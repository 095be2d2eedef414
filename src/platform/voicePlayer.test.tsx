import { openVoice } from './voicePlayer';

type Tell = (status: object) => void;

const mockPhone = { tellPlayer: (() => {}) as Tell, unplug() {} };
jest.mock('./nativeModule', () => ({
  nativeModule: {
    addListener(_: string, unplug: () => void) {
      mockPhone.unplug = unplug;
      return { remove() {} };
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

test('a voice note pauses when the headphones are pulled out, and one that was paused by itself says nothing', async () => {
  const paused = jest.fn();
  const nothing = () => {};
  const player = openVoice(
    { uri: 'note' },
    { ready: nothing, heard: nothing, ended: nothing, failed: nothing, paused },
  );
  await player.play(1);
  mockPhone.unplug();
  expect(paused).toHaveBeenCalledTimes(1);
  mockPhone.unplug();
  expect(paused).toHaveBeenCalledTimes(1);
});
