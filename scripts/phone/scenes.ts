/*
 * Plays scenes on the phone and reports each expectation through `check`. A scene presses, writes
 * and swipes as somebody would, waits with `until` for what should follow, and looks at the texts,
 * boxes and the state in `phone`. Steps build on the screen the last one left, so their order
 * matters. `others` acts on the service at the same time as another user, and `lookAt` goes
 * through whole lists of screens.
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { wait } from '@/core/wait';
import { type Look, SCREENS, SIGNED_OUT } from '../../e2e/screens';
import {
  comeBack,
  hold,
  leave,
  openLink,
  press,
  pressTwice,
  scrollUntil,
  sockets,
  startOver,
  until,
  write,
} from './app';
import { INSETS, IS_TABLET } from './device';
import { swipe } from './gestures';
import { blur, fieldInUse, KEYBOARD } from './keyboard';
import { phone } from './natives';
import { others } from './others';
import { takePicture } from './paint';
import { boxOf } from './places';
import { findButton, findText, stillFor, texts } from './screen';
import { type Drawn, drawn, isList } from './tree';
import { errors } from './world';

type Check = (what: string, isSo: boolean) => void;
/** What somebody does on the phone. `address` is the service's, and what is done there is done by others. */
type Scene = (check: Check, address: string) => Promise<void>;

/**
 * Tells whether the text came, as part of whatever is on the screen, so it can be passed to
 * `check`.
 */
const shows = (text: string) => until(() => texts().includes(text));
const untilStill = () => until(() => stillFor() > 500);

/** A call with sound and pictures. */
export const call: Scene = async (check) => {
  openLink('/chats');
  await press('Kofi Mensah');
  await press('Video call');
  // Two videos split the text into three parts.
  check('he picks up, and both are seen', await until(() => texts().split('<video').length === 3, 20_000));
  check('the other camera', (await press('Switch camera')) && texts().includes('<video'));
  await wait(1500);
  await press('Turn camera off');
  // The own camera is off by now, so only the other's picture keeps the screen on.
  check('the screen stays on for the other one', (await shows('Turn camera on')) && phone.staysOn);
  for (const name of ['Audio', 'Phone']) await press(name);
  check('it feels no cheek', await until(() => phone.isAtEar));
  await press('Hang up');
  // Hanging up has to give back both the screen and the ear, not only take the videos away.
  check('it ends', await until(() => !texts().includes('<video') && !phone.staysOn && !phone.isAtEar));
};

/** A video that those in a voice nebula watch together, with more below it than there is room for. */
export const film: Scene = async (check) => {
  openLink(SCREENS.find(({ shows }) => shows === 'over-the-fence')?.at ?? '');
  for (const name of ['Front steps', 'Join voice', 'Watch']) await press(name);
  await write('Video link', 'https://www.youtube.com/watch?v=aqz-KE-bpKQ');
  await press('Start watching');
  check('it plays', await shows('Stop watching'));
  await untilStill();
  // Squeezed beside something else, the rule would be narrower than 200.
  const rule = findText('Anyone in the call can pause');
  check('who may pause is told in whole words', !!rule && boxOf(rule).width > 200);
  await press('Leave$');
};

/** A call that is answered on a locked phone, where the language's timers stand still, and loses its network. */
export const locked: Scene = async (check, address) => {
  const { ask, conversationId } = await others(address, 'theo');
  // Before the call is made, so the app finds the phone locked when it rings.
  phone.isLocked = true;
  const { call } = await ask('POST', '/calls', { conversationId, video: true });
  check('it rings', await press('Answer with video'));
  await wait(60);
  leave();
  // One for what happens, and one for the call.
  const isIn = () => sockets.size === 2;
  check('both connections stand', await until(isIn, 15_000));
  await wait(4000);
  // Cut without a goodbye, as when a network is lost.
  for (const socket of sockets) socket.terminate();
  // Gives the cut sockets time to go. Until then `isIn` could still hold for the old ones.
  await wait(1000);
  check('and again after the network was lost', await until(isIn, 20_000));
  check('behind the lock nobody is filmed, and it is at the ear', !phone.staysOn && phone.isAtEar);
  // The app's `unlock` has put its own function here, which marks the phone as unlocked and ends
  // the app's waiting.
  phone.unlocked();
  check('once it can be seen, it is a video call', await until(() => phone.staysOn && !phone.isAtEar));
  await ask('POST', `/calls/${call.id}/leave`);
  // The connection for what happens may stay; only that of the call has to go.
  check('it ends when the other hangs up', await until(() => sockets.size < 2));
  comeBack();
  check('the app is there again', await shows('Theo'));
};

/**
 * The lower edge counts: a view at 300 that is 48 high passes if the keyboard begins below 348. A
 * view that isn't there doesn't pass.
 */
const isAboveKeyboard = (node?: Drawn | null) => !!node && boxOf(node).y + boxOf(node).height < KEYBOARD.y;

const NEWCOMER = {
  Email: 'juno@example.com',
  Username: 'junopark',
  'Display name': 'Juno Park',
  Password: 'starlight1',
};

/** Writing, scrolling and swiping. */
export const fingers: Scene = async (check, address) => {
  openLink('/chats');
  await shows('Kofi Mensah');
  const chat = findText('Kofi Mensah');
  // Measures the same view each time, wherever it has gone since. Without one it's NaN, which
  // fails the comparison below.
  const place = () => (chat ? boxOf(chat).y : Number.NaN);
  if (chat) swipe(chat, { x: 0, y: -400 });
  await untilStill();
  // Taken once the list rests, or the rest of the swipe would count as a shift.
  const before = place();
  const { ask, conversationId } = await others(address, 'rafa');
  await ask('POST', `/conversations/${conversationId}/messages`, { body: 'Still up?', clientId: 'risen' });
  check('a chat rises', await shows('Still up?'));
  check('and the others stay under the finger', Math.abs(place() - before) < 10);
  await press('Priya');
  check('it can be written', await write('Message Priya', 'Look up, it snows'));
  await untilStill();
  check('above the keyboard', isAboveKeyboard(fieldInUse()));
  check('and sent', (await press('Send')) && (await shows('Sent')));
  const isAtStart = () => texts().includes('This is the start of your chat');
  // Each swipe may load more, so it goes on until the start is seen, but gives up after 20.
  for (let swipes = 0; swipes < 20 && !isAtStart(); swipes++) {
    // Looked up anew each time. The last one in the tree is taken, and low lists are passed over.
    const list = drawn().findLast((node) => isList(node) && boxOf(node).height > 200);
    if (list) swipe(list, { x: 0, y: 600 });
    await untilStill();
  }
  check('older messages come as one scrolls', isAtStart());
  const priya = await others(address, 'priya');
  // Asked from Priya's side: her partner has read up to the last message or beyond.
  const isRead = async () => {
    const { conversations } = await priya.ask('GET', '/conversations');
    const chat = conversations.find(({ id }: { id: string }) => id === priya.conversationId);
    return chat.partnerReadAt >= chat.lastMessage.createdAt;
  };
  // Sent while the chat is scrolled up to its start, so the message arrives out of sight.
  await priya.ask('POST', `/conversations/${priya.conversationId}/messages`, { body: 'So much of it!' });
  check('what comes further down is unread', (await shows('1 new')) && !(await isRead()));
  await press('Jump to latest');
  await shows('So much of it!');
  await untilStill();
  check('until one is there', await isRead());
  openLink('/chats');
  const isAnother = await pressTwice('New chat');
  await untilStill();
  check(
    'a second tap opens nothing that the first one brought',
    isAnother && texts().includes('Create group'),
  );
  await press('Back');
  openLink('/chats');
  const row = (await shows('Aunt Nora')) && findButton('Aunt Nora');
  if (row) swipe(row, { x: -200, y: 0 });
  // Without the row at the start, its absence would prove nothing.
  check('a chat is closed by a swipe', !!row && (await until(() => !findButton('Aunt Nora'))));
  await write('Find a friend', 'e');
  await untilStill();
  const found = findText('@lena');
  for (let swipes = 0; found && swipes < 4; swipes++) {
    swipe(found, { x: 0, y: -300 });
    await untilStill();
  }
  const last = findText('Account');
  // `y` is the upper edge of the text, so 40 are kept for its height and what is around it.
  check('what is found last comes above the keyboard', !!last && boxOf(last).y < KEYBOARD.y - 40);
  openLink(SCREENS.find(({ shows }) => shows === 'over-the-fence')?.at ?? '');
  await press('over-the-fence');
  await shows('Somebody left a pie');
  const message = findText('Somebody left a pie');
  if (message) swipe(message, { x: -200, y: 0 });
  check('the members are one swipe away', await shows('Search members'));
  openLink(SCREENS.find(({ shows }) => shows === 'LANTERN41')?.at ?? '');
  await write('Search friends', 'nora');
  await untilStill();
  check(
    'who is found to be invited stands above the keyboard',
    isAboveKeyboard(findButton('Invite Aunt Nora')),
  );
};

/**
 * Opens each screen by its link, and what is pressed there. With `PICTURES=folder` it's drawn into that folder, and
 * with `ONLY='profile|friends'` only those are opened whose name has that in it.
 */
async function lookAt(looks: Look[], check: Check, first = 0) {
  const { PICTURES: folder, ONLY = '' } = process.env;
  if (folder) mkdirSync(folder, { recursive: true });
  for (const [at, { at: link, held, open = [], shows: text, wide }] of looks.entries()) {
    // With a link to /chats, a button and a text, this reads: /chats › New chat › "Create group".
    const name = [link, held, ...open, `"${text}"`].filter(Boolean).join(' › ');
    // On a tablet only the looks marked as wide are taken.
    if ((IS_TABLET && !wide) || !RegExp(ONLY).test(name)) continue;
    const look = async () => {
      // Starting over and forgetting the errors lets a second try begin like the first.
      await startOver();
      errors.length = 0;
      openLink(link);
      if (held) await hold(held);
      // Once a button is missing the later ones make no sense; the text below decides whether the
      // look failed.
      for (const button of open) if (!(await press(button))) break;
      return shows(text);
    };
    // On a busy machine a finger may be lifted before the app has seen it rest.
    (await look()) || (await look());
    if (folder) {
      await untilStill();
      // Counted by the place in the whole list, including what was passed over, so a screen has
      // the same number with and without `ONLY`. The eighth of the first list is 007.png.
      await takePicture(join(folder, `${String(first + at).padStart(3, '0')}.png`));
    }
    // The picture is taken before this, so it shows the screen unscrolled. The text may stand
    // further down.
    const isThere = await scrollUntil(() => texts().includes(text));
    check(name, isThere && errors.length === 0);
    if (!isThere) console.log(`      In its place: …${texts().slice(-300)}`);
    for (const error of errors) console.log(`      ${error.slice(0, 300)}`);
  }
}

/** Every screen. */
export const looks: Scene = (check) => lookAt(SCREENS, check);

/** The first steps of somebody new. Whoever was signed in isn't afterwards. */
export const newcomer: Scene = async (check) => {
  await startOver();
  openLink('/settings');
  for (const name of ['Log out', 'Log out']) await press(name);
  // Numbers go on after those of `SCREENS`, so no picture is written over another.
  await lookAt(SIGNED_OUT, check, SCREENS.length);
  openLink('/login');
  await press('Create an account');
  // `Email` is replaced by something that isn't an address, so the form is refused at its first
  // field, while the button is further down.
  for (const [field, text] of Object.entries({ ...NEWCOMER, Email: 'juno' })) await write(field, text);
  for (const name of ['Birthday', 'I agree', 'Create account']) await press(name);
  // Below the status bar, the label itself can be seen and not only the field.
  const isSeen = () => boxOf(findText('Email') as Drawn).y > INSETS.top;
  check('what is wrong comes into sight, with its label', await until(isSeen));
  await write('Email', NEWCOMER.Email);
  await press('Create account');
  check('an account', await shows('Welcome to Quivel, Juno!'));
  for (const name of ['Next', 'Next']) await press(name);
  await write('Their username', 'theo');
  await untilStill();
  check('a friend is added above the keyboard', isAboveKeyboard(findButton('Add friend')));
  // Takes the keyboard away before the next button is pressed.
  blur(fieldInUse() as Drawn);
  await press('Start chatting');
  check('and in', await shows('No chats yet'));
};

export { links } from './links';
