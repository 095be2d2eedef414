/*
 * Presses the box, takes the options that the picker was opened with and plays the picker's part
 * itself, reading the time with an offset of its own. The day reported has to be the one picked.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { DayInput } from './DayInput';

type Asked = { value: Date; onValueChange: (event: object, date: Date) => void };

test.each([
  ['as now', 0],
  ['an hour earlier', -1],
  ['an hour later', 1],
])('a picked day stays that day where the clocks were %s back then', (_, hours) => {
  const off = hours * 3_600_000;
  const open = jest.spyOn(DateTimePickerAndroid, 'open');
  const onChange = jest.fn();
  const day = { value: '', start: '1990-05-01', min: '1900-01-01', max: '2030-01-01' };
  render(
    <DayInput label="Birthday" {...day} onChange={onChange}>
      {null}
    </DayInput>,
  );
  fireEvent.press(screen.getByRole('button'));
  // The last call is this case's own, even where the spy still holds those of earlier cases.
  const { value, onValueChange } = (open.mock.lastCall as unknown as [Asked])[0];
  // The picker's own reading of that time, on the day before, and what the app gets for it.
  const shown = new Date(value.getTime() + off);
  // With -1, noon on 1 May reads as 11:00, still the 1st; midnight would read as 23:00 on 30
  // April.
  expect(shown.getDate()).toBe(1);
  shown.setDate(15);
  onValueChange({}, new Date(shown.getTime() - off));
  expect(onChange).toHaveBeenCalledWith('1990-05-15');
});
