import { redirectUriProblem } from './signInApps';

const long = (length: number) => 'https://app.example/'.padEnd(length, 'x');

test.each([
  ['HTTPS://app.example:8443/back?to=1', null],
  ['http://LOCALHOST:3000/back', null],
  ['http://127.0.0.1', null],
  ['http://[::1]:80/', null],
  ['app://back', null],
  ['com.app+x://', null],
  [long(300), null],
  [long(301), 'Return addresses can be up to 300 characters.'],
  ['https://me@app.example/#', 'Leave out the # part.'],
  ['app://me:secret@app.example', 'Leave the user name and password out of the address.'],
  ['http://app.example', 'Use https (http only works for localhost while developing).'],
  ['http://localhost.app.example', 'Use https (http only works for localhost while developing).'],
  ['ab://back', 'That kind of address can’t be used.'],
  ['JavaScript://app.example/%0aalert(1)', 'That kind of address can’t be used.'],
])('returning to %j', (address, problem) => {
  expect(redirectUriProblem(address)).toBe(problem);
});

test.each([
  'app.example/back',
  'https://',
  'https://:80/back',
  '1app://back',
  'https://app.example/my page',
  ` ${long(301)}`,
])('%j is no address', (address) => {
  expect(redirectUriProblem(address)).toContain('not an address');
});
