/*
 * Checks how typed codes and phone numbers are normalized, with cases on both sides of the length
 * limits.
 */
import { cleanCode, maskPhone, phoneE164 } from './codes';

// Seven digits are no backup code and are cut to six, but eight match the backup pattern and stay
// whole.
test.each([
  [' 12 34-56 ', '123456'],
  ['1234567', '123456'],
  ['12345678', '12345678'],
  ['ABcd 12Ef', 'abcd12ef'],
  ['ABCD-12ef', 'abcd-12ef'],
  ['hello', ''],
])('the code typed as %j', (typed, code) => {
  expect(cleanCode(typed)).toBe(code);
});

test.each([
  ['+1234567', null],
  [' +12 345 678', '+12345678'],
  [`+${'1'.repeat(15)}`, `+${'1'.repeat(15)}`],
  [`+${'1'.repeat(16)}`, null],
  ['(212) 555-0123', '+12125550123'],
  ['12125550123', '+12125550123'],
  ['22125550123', null],
])('the phone number %j', (typed, number) => {
  expect(phoneE164(typed)).toBe(number);
});

test('only the end of a phone number shows', () => {
  expect(maskPhone('+12125554567')).toBe('•••• 4567');
  expect(maskPhone('12')).toBe('•••• 12');
});
