/*
 * Checks that takeLaunchLink passes a link on only if it begins with the app's own scheme, and
 * answers null otherwise.
 */
import { takeLaunchLink } from './native';

let mockLink: string | null = null;

jest.mock('@/platform/nativeModule', () => ({ nativeModule: { takeLaunchLink: () => mockLink } }));

test.each([
  ['quivel://chat/42', 'quivel://chat/42'],
  ['https://quivel.example/chat/42', null],
  ['intent:quivel://chat/42', null],
  [null, null],
])('a notification that names %s leads to %s', (link, expected) => {
  mockLink = link;
  expect(takeLaunchLink()).toBe(expected);
});
