/*
 * Takes one form through two edits and a change of what the server says, then reads the merged
 * fields.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useEdits } from './useEdits';

test('what I put back, and what I never touched, follows what others change', () => {
  const before = { name: 'seeds', readOnly: false, roleIds: ['a'] };
  const { result, rerender } = renderHook(useEdits<typeof before>, { initialProps: before });
  act(() => result.current.edit({ name: 'bulbs', readOnly: true, roleIds: [] }));
  // Both fields equal `before` again, the array by its content, so `name` alone is still held.
  act(() => result.current.edit({ readOnly: false, roleIds: ['a'] }));
  rerender({ name: 'weeds', readOnly: true, roleIds: ['a', 'b'] });
  expect(result.current.now).toEqual({ name: 'bulbs', readOnly: true, roleIds: ['a', 'b'] });
});
