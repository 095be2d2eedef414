/**
 * Checks what an error report contains and how often one is sent. `fetch` is replaced by a
 * function that notes the body and then fails, so each report also meets a failed request. The
 * modules are loaded afresh for every test, because the report count, the times by message and the
 * noted place live in the module; both are loaded together so that they share one preference
 * store.
 */
type Report = { message: string; stack?: string; where: string; os: string };

let sent: Report[];
let reports: typeof import('./errorReports');
let phone: typeof import('../stores/phonePrefs');

beforeEach(() => {
  jest.useFakeTimers();
  sent = [];
  globalThis.fetch = async (_, init) => {
    sent.push(JSON.parse(String(init?.body)));
    throw new Error('offline');
  };
  jest.isolateModules(() => {
    reports = require('./errorReports');
    phone = require('../stores/phonePrefs');
  });
});
afterEach(() => jest.useRealTimers());

test('says what went wrong and where, without personal data', () => {
  const error = new TypeError('No maya@example.com here\nsecond line');
  reports.noteWhere('/chat/:id');
  reports.reportError(error);
  reports.reportError('Just a text', 'call');
  reports.reportError('');
  expect(sent.map(({ message, where }) => [message, where])).toEqual([
    ['TypeError: No <email> here', '/chat/:id'],
    ['Just a text', 'call'],
    ['Unknown error', '/chat/:id'],
  ]);
  expect(sent[0]?.stack).toContain('second line');
  expect(sent[1]).not.toHaveProperty('stack');
});

// The report refused by the preference uses up nothing. `a` is sent once, then again after exactly
// 60 seconds; of the fifteen other letters eight still fit into the ten.
test('the same error once a minute, ten in all, none when the user said so', () => {
  phone.usePhonePrefs.setState({ errorReports: false });
  reports.reportError('a');
  phone.usePhonePrefs.setState({ errorReports: true });
  for (let i = 0; i < 3; i++) reports.reportError('a');
  expect(sent).toHaveLength(1);
  jest.advanceTimersByTime(60_000);
  reports.reportError('a');
  expect(sent).toHaveLength(2);
  for (const letter of 'bcdefghijklmnop') reports.reportError(letter);
  expect(sent).toHaveLength(10);
});
