/*
 * Pins where a command ends and an ordinary message begins, including the 32-character limit on
 * names and the trimming around both parts.
 */
import { parseSlashCommand } from './slashCommands';

test.each([
  ['/Roll 2d6', 'roll', '2d6'],
  ['  /roll ', 'roll', ''],
  ['/say \n one\n two ', 'say', 'one\n two'],
  [`/${'x'.repeat(32)}`, 'x'.repeat(32), ''],
])('%j is a command', (typed, name, text) => {
  expect(parseSlashCommand(typed)).toEqual({ name, text });
});

test.each(['/roll, please', '/-roll', '/', '/ roll', 'roll', '/a_b', `/${'x'.repeat(33)}`])(
  '%j is an ordinary message',
  (typed) => expect(parseSlashCommand(typed)).toBeNull(),
);
