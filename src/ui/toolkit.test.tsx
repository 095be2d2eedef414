/*
 * Tests how dialogs, sheets and palettes behave together, through what a user can find and press.
 * Each layer test mounts its hosts inside one LayerRoot, opens something by a call or by rendering
 * it, then presses buttons or goes back and looks at what is left. Calls that ask something return
 * a promise that settles only once the user has answered, so they are started first and awaited
 * after the press. The theme choice lives in a store outside React, so a change made in one test
 * would carry over to the next.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { DeviceEventEmitter } from 'react-native';
import { BottomSheet } from './BottomSheet';
import { Button, Field } from './controls';
import { DialogHost } from './DialogHost';
import { LayerRoot } from './layers';
import { closeDialogs } from './layers/layers';
import { NightModal } from './night/NightModal';
import { chooseFrom, confirm, inform } from './overlays';
import { SheetHost } from './SheetHost';
import { openReport } from './sheets';
import { night, type ThemeMode, ThemeOverride, themes, useTheme, useThemeChoice } from './theme';
import type { Unsaved } from './unsavedForms';
import { InFrontContext } from './useWhileSeen';

/**
 * Two dialog hosts stand here on purpose: a dialog must still be drawn once, which the count of
 * "Sure?" checks.
 */
const root = () =>
  render(
    <LayerRoot>
      <Button label="Beneath" />
      <SheetHost />
      <DialogHost />
      <DialogHost />
    </LayerRoot>,
  );

/**
 * Throws when no button or more than one has the name, so each press also checks that exactly one
 * such button can be reached.
 */
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/**
 * What both kinds of sheet take alike, so that one test can draw either.
 */
type Form = { unsaved: Unsaved; onClose: () => void; children: ReactElement };

/**
 * Sends the event of the phone's back button. The act makes React apply the changes before the
 * next line looks.
 */
const back = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'));

test('dialogs cover the screens, one at a time, and the phone’s back button closes the top one', async () => {
  root();
  let choice: Promise<string | null> | undefined;
  let question: Promise<boolean> | undefined;
  // Both are asked in one go, and the later one goes on top. The promises are kept, not awaited
  // here: nobody has answered yet, so waiting would never end.
  act(() => {
    choice = chooseFrom([{ key: 'mute', label: 'Mute' }]);
    question = confirm({ title: 'Sure?', confirmLabel: 'Yes' });
  });
  expect(screen.queryByRole('button', { name: 'Beneath' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Mute' })).toBeNull();
  expect(screen.getAllByText('Sure?')).toHaveLength(1);
  // Going back answers only the question on top, with false. The list beneath is still waiting and
  // can be pressed now.
  back();
  expect(await question).toBe(false);
  press('Mute');
  expect(await choice).toBe('mute');
  expect(screen.getByRole('button', { name: 'Beneath' })).toBeTruthy();
});

test('a message opened above a sheet leaves the sheet as it was', async () => {
  root();
  let report: Promise<boolean> | undefined;
  await act(async () => {
    report = openReport({ userId: 'u', name: 'Maya Lindqvist' });
  });
  // Sending with nothing picked brings up the complaint. It is state of the sheet, so finding it
  // again after the message shows that the sheet was not built anew.
  press('Send report');
  expect(screen.getByText('Pick what’s wrong.')).toBeTruthy();
  act(() => {
    inform('Careful');
  });
  press('OK');
  expect(screen.getByText('Pick what’s wrong.')).toBeTruthy();
  press('Cancel');
  expect(await report).toBe(false);
});

test('a second report leaves the words of the first', async () => {
  root();
  // A function, as the field has to be looked up afresh: after the second report opens, the same
  // label leads to another field.
  const details = () => screen.getByLabelText(/^Anything else/);
  // The void keeps the promise of the report away from act, which would otherwise wait for a sheet
  // that nobody closes.
  await act(async () => void openReport({ userId: 'm', name: 'Maya Lindqvist' }));
  fireEvent.changeText(details(), 'Took my jacket');
  await act(async () => void openReport({ userId: 't', name: 'Theo Marchetti' }));
  expect(details().props.value).toBe('');
  press('Cancel');
  expect(details().props.value).toBe('Took my jacket');
});

// Each row gives the name for the title and a way to draw the sheet, so day and night are held to
// the same rules.
test.each([
  ['by day', (form: Form) => <BottomSheet label="Form" {...form} />],
  ['by night', (form: Form) => <NightModal accessibilityLabel="Form" {...form} />],
])('a sheet closes without a question only when nothing in it is lost, %s', async (_, draw) => {
  const close = jest.fn();
  const withForm = (unsaved: Unsaved) => (
    <LayerRoot>
      {draw({ unsaved, onClose: close, children: <Field label="Name" /> })}
      <DialogHost />
    </LayerRoot>
  );
  // The first way back raises the question and "Cancel" takes it away, with the sheet still open.
  // "Close" then raises it again.
  const { rerender } = render(withForm(true));
  back();
  press('Cancel');
  press('Close');
  expect(screen.getByText('Discard changes?')).toBeTruthy();
  // Saved after all.
  await act(async () => rerender(withForm(false)));
  expect(screen.queryByText('Discard changes?')).toBeNull();
  // The question went because nothing is unsaved any more, which must not count as a yes. The next
  // "Close" goes through unasked.
  expect(close).not.toHaveBeenCalled();
  press('Close');
  expect(close).toHaveBeenCalledTimes(1);

  // Instead of true, a form can give the words of its own question. It is asked in the same way,
  // and agreeing to it closes the sheet.
  rerender(withForm({ title: 'Copied your key?', confirmLabel: 'I have' }));
  back();
  // The act is async so that what follows the answer has run before the closings are counted.
  await act(async () => press('I have'));
  expect(close).toHaveBeenCalledTimes(2);
});

// Being in front goes from false to true, false and true again around one sheet that stays in the
// tree. While it is false the sheet can't be found and the back button leaves it alone; later its
// words are back.
test('a form waits while a call is answered, and what was typed is there afterwards', () => {
  const close = jest.fn();
  const withCall = (isInFront: boolean) => (
    <LayerRoot>
      <Button label="Hang up" />
      <InFrontContext value={isInFront}>
        <BottomSheet keeps label="New poll" onClose={close}>
          <Field label="Question" />
        </BottomSheet>
      </InFrontContext>
    </LayerRoot>
  );
  // Gives null instead of throwing, so it can check both that the words are gone and that they are
  // there.
  const words = () => screen.queryByDisplayValue('Lake or sea?');
  const { rerender } = render(withCall(false));
  rerender(withCall(true));
  fireEvent.changeText(screen.getByLabelText('Question'), 'Lake or sea?');
  // Closing the dialogs must not close this sheet: `close` is still uncalled further down, and the
  // words come back.
  act(closeDialogs);
  rerender(withCall(false));
  expect(words()).toBeNull();
  expect(screen.getByRole('button', { name: 'Hang up' })).toBeTruthy();
  back();
  expect(close).not.toHaveBeenCalled();
  rerender(withCall(true));
  expect(words()).toBeTruthy();
  back();
  expect(close).toHaveBeenCalled();
});

test('a palette stays the same object, and the night side ignores the accent', () => {
  // Each call renders the hook anew, so an object that is the same twice comes from the store of
  // composed themes, not from a memory of the hook.
  const palette = (mode?: ThemeMode) =>
    renderHook(useTheme, {
      wrapper: ({ children }) => <ThemeOverride mode={mode}>{children}</ThemeOverride>,
    }).result.current;
  expect(palette().c).toBe(themes.light);
  // Night is composed with orange whatever the accent is, so it still equals the plain night
  // palette after this.
  act(() => useThemeChoice.getState().setAccent('red'));
  expect(palette('night')).toEqual({ c: night, dark: true });
  // What stands on a sheet is seen there.
  for (const mode of ['nightSheet', 'darkSheet'] as const) {
    const { surface, surface2, sheet } = palette(mode).c;
    expect([surface, surface2]).not.toContain(sheet);
  }
  const red = palette('dark').c;
  // The accent changes and the ground stays. The focus colour is the accent made see-through: F0,
  // 48 and 5F are 240, 72 and 95.
  expect(red).toMatchObject({ bg: themes.dark.bg, accent: '#F0485F', focus: 'rgba(240,72,95,0.22)' });
  expect(palette('dark').c).toBe(red);
  // A key that is not in the list falls back to orange, which also leaves the store with the
  // accent it began with.
  act(() => useThemeChoice.getState().setAccent('no such'));
  expect(palette('dark').c).toBe(themes.dark);
});
