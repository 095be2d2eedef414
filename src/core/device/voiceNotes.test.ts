/*
 * Runs a voice note through a fake player that records the commands it gets and lets the test fire
 * the listener's events by hand. Each opening adds an entry to mockPlayers, so the index tells
 * which attempt is meant.
 */
import type { VoiceListener } from '@/platform/voicePlayerTypes';
import { keepLocalFile } from '../localFiles';
import { toggleVoice, useVoiceNotes } from './voiceNotes';

type Player = VoiceListener & { uri: string; done: string[] };
const mockPlayers: Player[] = [];
jest.mock('@/platform/voicePlayer', () => ({
  openVoice({ uri }: { uri: string }, listener: VoiceListener) {
    const done: string[] = [];
    mockPlayers.push({ ...listener, uri, done });
    return {
      play: () => done.push('play'),
      pause: () => done.push('pause'),
      seek: (seconds: number) => done.push(`seek ${seconds}`),
      setSpeed() {},
      close: () => done.push('close'),
    };
  },
}));

const tap = () => toggleVoice('note', () => ({ uri: 'server' }), 1);
const state = () => useVoiceNotes.getState().notes.note?.state;

test('a note whose file is gone comes from the server, and one that broke off goes on from there', () => {
  keepLocalFile('note', 'file');
  tap();
  // The local file fails, which forgets it and opens the server's address without another tap.
  mockPlayers[0]?.failed();
  mockPlayers[1]?.ready();
  expect(mockPlayers.map(({ uri }) => uri)).toEqual(['file', 'server']);
  expect(state()).toBe('playing');

  mockPlayers[1]?.heard(42, 60);
  // With no file left to fall back on, this failure reaches the state. The 42 seconds stay in the
  // note, so the third player seeks there before it plays.
  mockPlayers[1]?.failed();
  expect(state()).toBe('failed');
  tap();
  mockPlayers[2]?.ready();
  expect(mockPlayers[2]?.done).toEqual(['seek 42', 'play']);
});
