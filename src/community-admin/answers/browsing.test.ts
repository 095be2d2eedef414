/*
 * Checks on one made-up constellation how unlocks become named rows, and which role ids remain
 * when one of them is switched.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { rolesWith, unlocksFor } from './browsing';

/**
 * `crew` is known only through an answer and `gone` through neither a role nor an answer, so each
 * wording gets a case.
 */
const c = {
  members: [{ user: { id: 'me' }, roleIds: ['moderator', 'runner', 'early'] }],
  roles: [
    { id: 'moderator', selfAssign: false },
    { id: 'early', selfAssign: true },
    { id: 'runner', name: 'Runner', selfAssign: false },
  ],
  onboarding: { enabled: true, questions: [{ answers: [{ label: 'Slowly', roleIds: ['crew'] }] }] },
  unlocks: { runner: ['#tower'], crew: ['harbour', 'Pier'], gone: ['attic'] },
} as unknown as ConstellationDetail;

test('every nebula that comes with a role says what it comes with', () => {
  expect(unlocksFor(c, 'me').map(({ name, comesWith, on }) => [name, comesWith, on])).toEqual([
    ['tower', 'Comes with the Runner role', true],
    ['harbour', 'Comes with the Slowly answer', false],
    ['Pier', 'Comes with the Slowly answer', false],
    ['attic', 'Comes with the  role', false],
  ]);
});

test('who opens or shuts one nebula keeps the others, and sends no role that was given to them', () => {
  // `moderator` drops out because it unlocks nothing and isn't self-assigned. `early` unlocks
  // nothing either, but stays as a self-assigned role.
  expect(rolesWith(c, 'me', 'crew', true)).toEqual(['runner', 'early', 'crew']);
  expect(rolesWith(c, 'me', 'runner', false)).toEqual(['early']);
});
