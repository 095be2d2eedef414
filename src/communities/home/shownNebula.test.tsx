/*
 * Checks that the last picked nebula is remembered for a constellation within a session and
 * forgotten when the session ends.
 */
import { renderHook } from '@testing-library/react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import type { SessionUser } from '@/core/records';
import { endSessionLocally, startSession } from '@/core/session';
import { rememberPick, useShownNebula } from './shownNebula';

/**
 * No mentions, so that without a pick the position alone decides and 'talk' comes first.
 */
const text = (id: string, position: number) => ({ id, kind: 'text', position, mentionCount: 0 });
const c = { id: 'cx', nebulas: [text('talk', 0), text('plans', 1)] } as unknown as ConstellationDetail;
/**
 * Renders the hook anew on each call, so no starting nebula is carried over from the earlier
 * check.
 */
const shown = () => renderHook(() => useShownNebula(c)).result.current?.id;

test('I come back to the nebula that I picked last, and the next user begins at the first', async () => {
  await startSession('token', { id: 'maya', username: 'maya' } as SessionUser, false);
  rememberPick('cx', 'plans');
  expect(shown()).toBe('plans');
  await endSessionLocally();
  expect(shown()).toBe('talk');
});
