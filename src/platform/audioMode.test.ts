/*
 * Runs a call between voice notes and sounds, and records each mode that reaches expo-audio.
 */
import type { AudioMode } from 'expo-audio';
import { forCall, forSounds, forVoice } from './audioMode';

const mockModes: AudioMode[] = [];
jest.mock('expo-audio', () => ({
  async setAudioModeAsync(mode: AudioMode) {
    mockModes.push(mode);
  },
}));

test('nothing that sounds in a call takes the phone out of it', async () => {
  await forVoice();
  await forCall(true);
  await forSounds();
  await forVoice();
  await forSounds();
  await forCall(true);
  // The first voice note and the start of the call set one mode each; the wishes during the call
  // are only remembered.
  expect(mockModes.splice(0).map((mode) => mode.interruptionMode)).toEqual(['doNotMix', 'mixWithOthers']);
  await forCall(false);
  await forCall(false);
  // The last wish was for sounds, and the second `forCall(false)` changes nothing.
  expect(mockModes).toMatchObject([{ interruptionMode: 'mixWithOthers' }]);
});
