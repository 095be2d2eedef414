/*
 * Renders an icon and a chip by night, then raises the contrast in the store and checks that both
 * drop their usual colours.
 */
import { act, render, screen } from '@testing-library/react-native';
import { processColor, StyleSheet } from 'react-native';
import { ThemeOverride, useThemeChoice } from '../theme';
import { Chip } from './Chip';
import { StarGlyph } from './glyphs';
import { N } from './palette';

test('by night, icons and the edges of what can be pressed follow high contrast', () => {
  render(
    <ThemeOverride mode="night">
      <StarGlyph />
      <Chip label="Going" onPress={() => {}} />
    </ThemeOverride>,
  );
  const looks = () => {
    const chip = StyleSheet.flatten(screen.getByRole('button').props.style);
    // An icon has its colours as the phone counts them.
    const faint = String(processColor(N.faint));
    // True means the usual colour is still there. The tree is read anew on each call, so the same
    // function serves before and after the change.
    return [JSON.stringify(screen.toJSON()).includes(faint), chip.borderColor === N.edge];
  };
  expect(looks()).toEqual([true, true]);
  act(() => useThemeChoice.getState().setContrast('high'));
  expect(looks()).toEqual([false, false]);
});
