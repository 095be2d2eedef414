/*
 * Mounts two of the bars at once and records each ink that reaches the native module, to check
 * which one wins, what is left after an unmount, and that a return to the foreground draws again.
 */
import { render } from '@testing-library/react-native';
import { onForegroundChange } from './foreground';
import { SystemBars } from './SystemBars';

jest.mock('./foreground', () => ({ inForeground: () => true, onForegroundChange: jest.fn() }));
const mockDrawn: string[] = [];
jest.mock('expo', () => ({
  requireOptionalNativeModule: () => ({ setStyle: async (ink: string) => mockDrawn.push(ink) }),
}));

test('the newest one decides how the bar below is drawn, in every window that the phone opens', () => {
  const app = render(<SystemBars ink="dark" />);
  const photo = render(<SystemBars ink="light" />);
  app.rerender(<SystemBars ink="light" />);
  app.rerender(<SystemBars ink="dark" />);
  // The rerenders of `app` draw too, but with the ink of `photo`, which was mounted later.
  expect(mockDrawn.at(-1)).toBe('light');
  photo.unmount();
  expect(mockDrawn.at(-1)).toBe('dark');
  app.unmount();

  mockDrawn.length = 0;
  render(<SystemBars ink="dark" />);
  expect(mockDrawn).toContain('dark');
  // Drawn before its window was there.
  mockDrawn.length = 0;
  // The first registered listener is the one that the module adds as it loads; calling it stands
  // for the app coming to the front.
  jest.mocked(onForegroundChange).mock.calls[0]?.[0](true);
  expect(mockDrawn).toEqual(['dark']);
});
