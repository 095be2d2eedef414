/*
 * Notes each start and stop of the phone's sound in a list, to check who switches it around a
 * call.
 */
import type { Call } from '@/core/records';
import { useCall } from '../engine/useCall';
import { keepWatchAudio } from './watchAudio';

const mockDone: string[] = [];
jest.mock('@/platform/callAudio', () => ({
  startWatchAudio: async () => mockDone.push('start'),
  stopWatchAudio: async () => mockDone.push('stop'),
}));

const begin = () => useCall.setState({ call: {} as Call });
const end = () => useCall.setState({ call: null });
const done = () => mockDone.splice(0);

test('a call takes the sound of a broadcast over, and gives it back', async () => {
  const leave = await keepWatchAudio();
  expect(done()).toEqual(['start']);
  begin();
  end();
  // The ended call has switched the sound off, so the broadcast starts it again.
  expect(done()).toEqual(['start']);
  leave();
  expect(done()).toEqual(['stop']);

  begin();
  const leaveFirst = await keepWatchAudio();
  leaveFirst();
  end();
  // The broadcast was left during the call, so its listener is gone.
  expect(done()).toEqual([]);
});
