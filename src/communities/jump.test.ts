/*
 * Checks that a newer jump replaces an older one and is used up.
 */
import { requestJump, takeJump } from './jump';

test('a nebula takes the jump that was meant for it, once', () => {
  requestJump('a', 'old');
  requestJump('a', 'm');
  expect([takeJump('b'), takeJump('a'), takeJump('a')]).toEqual([null, 'm', null]);
});
