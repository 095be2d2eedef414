/*
 * Follows voice notes through a fake player whose events the test fires by hand, once for recovery
 * after failures and once for a note whose message changes in the store. The list of players lives
 * as long as the module, so later tests look at its last entry.
 */
import { renderHook } from '@testing-library/react-native';
import type { VoiceListener } from '@/platform/voicePlayerTypes';
import { message } from '../../../test/records';
import { keepLocalFile } from '../localFiles';
import { setChatMessages } from '../stores/messages';
import { updateMessage } from '../stores/receive';
import { toggleVoice, useVoiceNotes, useVoiceNotesOf } from './voiceNotes';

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
  mockPlayers[0]?.failed();
  mockPlayers[1]?.ready();
  // The first player had the local file; its failure alone opened the second.
  expect(mockPlayers.map(({ uri }) => uri)).toEqual(['file', 'server']);
  expect(state()).toBe('playing');

  mockPlayers[1]?.heard(42, 60);
  mockPlayers[1]?.failed();
  expect(state()).toBe('failed');
  tap();
  mockPlayers[2]?.ready();
  // The seek must come first, or the note would start from the beginning.
  expect(mockPlayers[2]?.done).toEqual(['seek 42', 'play']);
});

test('a note that is deleted is heard no longer', () => {
  const sent = message({ attachments: [{ id: 'gone', kind: 'audio', name: 'a.m4a', size: 1 }] });
  setChatMessages(sent.conversationId, { list: [sent] });
  // Must be mounted before the tap, because mounting ends the notes that are open, including the
  // one left by the test above.
  renderHook(() => useVoiceNotesOf(sent.conversationId));
  toggleVoice('gone', () => ({ uri: 'server' }), 1);
  mockPlayers.at(-1)?.ready();
  // The chat's messages change, but the attachment is still among them, so the note plays on.
  updateMessage({ ...sent, body: 'Edited' });
  expect(mockPlayers.at(-1)?.done).toEqual(['play']);
  // Now no message holds the attachment. The player is paused, not closed; closing waits until the
  // chat is left.
  updateMessage({ ...sent, deleted: true, attachments: [] });
  expect(mockPlayers.at(-1)?.done).toEqual(['play', 'pause']);
});
