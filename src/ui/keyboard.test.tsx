/*
 * Plays the native keyboard events into mounted components and checks what follows from them: the
 * form's bottom padding takes on the reported height and loses it again, and a dialog that opens
 * dismisses the keyboard.
 */
import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, Keyboard, StyleSheet } from 'react-native';
import { AboveKeyboard } from './AboveKeyboard';
import { DialogHost } from './DialogHost';
import { LayerRoot } from './layers';
import { confirm } from './overlays';

/** As Android tells of it. The system's bars take 72 of 800. */
const show = (height: number) =>
  act(() => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { screenY: 500, height } }));
const hide = () =>
  act(() => DeviceEventEmitter.emit('keyboardDidHide', { endCoordinates: { screenY: 728, height: 0 } }));

const room = () => StyleSheet.flatten(screen.getByTestId('form').props.style).paddingBottom;

test('what is written stays above the keyboard, also when that was open before, and no gap is left', () => {
  // Comes before the render on purpose: the form mounts after the event has passed and must still
  // start with 252 of padding.
  show(252);
  render(<AboveKeyboard testID="form" />);
  expect(room()).toBe(252);
  hide();
  expect(room()).toBeUndefined();
  // One that floats.
  show(-48);
  expect(room()).toBeUndefined();
});

test('the keyboard makes way for a dialog', () => {
  const dismiss = jest.spyOn(Keyboard, 'dismiss');
  render(
    <LayerRoot>
      <DialogHost />
    </LayerRoot>,
  );
  // Checked before the dialog opens, so that the later call can't have come from mounting the
  // host.
  expect(dismiss).not.toHaveBeenCalled();
  act(() => {
    confirm({ title: 'Sure?' });
  });
  expect(dismiss).toHaveBeenCalled();
});
