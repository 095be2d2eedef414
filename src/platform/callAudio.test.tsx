/*
 * Plays calls and watched screens against a mocked phone whose session is slow to end, and checks
 * which use each session got and where the sound comes from. The mocked state is shared by both
 * tests, so each one stops its session at the end.
 */
import { playAloud, startCallAudio, startWatchAudio, stopCallAudio, stopWatchAudio } from './callAudio';

/** The phone's sound: a session keeps the use that it began with, and ends a moment after it was told to. */
const mockSound = { running: null as string | null, configured: '', used: [] as string[], from: '' };
const mockPhone = { isLocked: false, isAtEar: false };
jest.mock('./nativeModule', () => ({
  nativeModule: {
    isLocked: () => mockPhone.isLocked,
    followEar(on: boolean) {
      mockPhone.isAtEar = on;
    },
  },
}));
jest.mock('./audioMode', () => ({ forCall: async () => {} }));
jest.mock('@livekit/react-native', () => ({
  AndroidAudioTypePresets: { communication: 'communication', media: 'media' },
  AudioSession: {
    async configureAudio({
      android,
    }: {
      android: { audioTypeOptions: string; preferredOutputList: string[] };
    }) {
      mockSound.configured = android.audioTypeOptions;
      mockSound.from = android.preferredOutputList.at(-1) ?? '';
    },
    async selectAudioOutput(output: string) {
      mockSound.from = output;
    },
    async startAudioSession() {
      // A start while a session runs is ignored, so a new use appears in `used` only if the one
      // before has really ended.
      if (mockSound.running) return;
      mockSound.running = mockSound.configured;
      mockSound.used.push(mockSound.running);
    },
    async stopAudioSession() {
      // The promise resolves some 5 ms before the session ends. A start in between would be
      // ignored, and then be left without a session.
      setTimeout(() => {
        mockSound.running = null;
      }, 5);
    },
    // An empty list is the sign that the session is over.
    getAudioOutputs: async () => (mockSound.running ? ['speaker'] : []),
  },
}));

test('a call answered while a screen is watched gets the sound of a call, and the screen its own afterwards', async () => {
  startWatchAudio();
  startCallAudio();
  // Back in after the room was lost.
  startCallAudio();
  stopCallAudio();
  startWatchAudio();
  // Only this last step is awaited, so it has to finish after all the steps before it.
  await stopWatchAudio();
  // Four starts leave three uses, as the repeated start of the call adds none.
  expect(mockSound).toMatchObject({ running: null, used: ['media', 'communication', 'media'] });
});

test('a call answered on a locked phone is heard at the ear until it can be seen', async () => {
  mockPhone.isLocked = true;
  await startCallAudio();
  expect([mockSound.from, mockPhone.isAtEar]).toEqual(['earpiece', true]);
  mockPhone.isLocked = false;
  // Unlocked, the phone has to change to the speaker and stop following the ear, within the same
  // call.
  await playAloud();
  expect([mockSound.from, mockPhone.isAtEar]).toEqual(['speaker', false]);
  await stopCallAudio();
});
