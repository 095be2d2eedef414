/*
 * Follows one chat's unsent text from keeping to taking up, and checks at both points whether a
 * restart may happen.
 */
import { mayRestart } from '@/core/keepRunning';
import { useSession } from '@/core/session';
import { keepUnsent, takeUnsent } from './unsent';

test('an unsent text holds updates back only until it is taken up, also when its chat was open twice', () => {
  useSession.setState({ status: 'signedIn' });
  keepUnsent('chat', { text: 'Half a' });
  // This replaces the first text and must release its hold too, or a single take would still leave
  // one behind.
  keepUnsent('chat', { text: 'Half a thought' });
  expect(mayRestart()).toBe(false);
  expect(takeUnsent('chat')?.text).toBe('Half a thought');
  expect(mayRestart()).toBe(true);
});
