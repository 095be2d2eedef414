/*
 * Steps the picker across the spring clock change and back, holding the value as a parent would.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { DayTimePicker } from './DayTimePicker';

const zone = process.env.TZ;
afterAll(() => {
  process.env.TZ = zone;
});

test('the hour that the clocks leave out is stepped over, both ways', () => {
  process.env.TZ = 'America/New_York';
  // New York has no 02:30 on this day. The first step down asks for it and lands on 03:30 again;
  // the second asks for 01:30.
  let at = new Date(2027, 2, 14, 3, 30).getTime();
  const picker = () => <DayTimePicker value={at} onChange={(next) => (at = next)} />;
  render(picker());
  const press = (label: string) => {
    fireEvent.press(screen.getByLabelText(label));
    screen.rerender(picker());
    return new Date(at).toTimeString().slice(0, 5);
  };
  press('Earlier hour');
  expect(press('Earlier hour')).toBe('01:30');
  press('Later hour');
  expect(press('Later hour')).toBe('03:30');
});
