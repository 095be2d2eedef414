import { wait } from '@/core/wait';
import { SCREENS } from '../../e2e/screens';
import { control } from '../../test/control';
import { comeBack, hold, leave, openLink, press, sockets, until } from './app';
import { click, findButton, texts } from './screen';
import { emit, errors } from './world';

/** What somebody does on the phone. `address` is the service's, and what is done there is done by others. */
type Scene = (check: (what: string, isSo: boolean) => void, address: string) => Promise<void>;

const shows = (text: string) => until(() => texts().includes(text));

/** A call with sound and pictures. */
export const call: Scene = async (check) => {
  openLink('/chats');
  await press('Kofi Mensah');
  await press('Video call');
  check('he picks up, and both are seen', await until(() => texts().split('<video').length === 3, 20_000));
  check('the other camera', (await press('Switch camera')) && texts().includes('<video'));
  await wait(1500);
  await press('Hang up');
  check('it ends', await until(() => !texts().includes('<video')));
};

/** A call that is answered on a locked phone, where the language's timers stand still, and loses its network. */
export const locked: Scene = async (check, address) => {
  const { token } = await control<{ token: string }>(address, 'session', { username: 'theo' });
  const ask = async (method: string, path: string, body?: object) => {
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    const answer = await fetch(address + path, { method, headers, body: body && JSON.stringify(body) });
    return answer.status === 204 ? null : answer.json();
  };
  const { conversations } = await ask('GET', '/conversations');
  const { id: conversationId } = conversations.find(
    ({ partner }: { partner?: { username: string } }) => partner?.username === 'maya',
  );
  const { call } = await ask('POST', '/calls', { conversationId, video: false });
  check('it rings', await press('Answer'));
  await wait(60);
  leave();
  // One for what happens, and one for the call.
  const isIn = () => sockets.size === 2;
  check('both connections stand', await until(isIn, 15_000));
  await wait(4000);
  for (const socket of sockets) socket.terminate();
  await wait(1000);
  check('and again after the network was lost', await until(isIn, 20_000));
  await ask('POST', `/calls/${call.id}/leave`);
  check('it ends when the other hangs up', await until(() => sockets.size < 2));
  comeBack();
  check('the app is there again', await shows('Theo'));
};

/** Every screen by its link, and what is pressed there. */
export const looks: Scene = async (check) => {
  for (const { at, held, open = [], shows: text } of SCREENS) {
    errors.length = 0;
    openLink(at);
    if (held) await hold(held);
    for (const name of open) if (!(await press(name))) break;
    const isThere = await shows(text);
    check([at, held, ...open, `"${text}"`].filter(Boolean).join(' › '), isThere && errors.length === 0);
    if (!isThere) console.log(`      In its place: …${texts().slice(-300)}`);
    for (const error of errors) console.log(`      ${error.slice(0, 300)}`);
    // A call would go on, and be in the way of the next one.
    const end = findButton('(Hang up|Leave call|Leave Workshop)$');
    if (end) click(end);
    for (const _ of [...open, '']) {
      emit('hardwareBackPress');
      await wait(150);
    }
  }
};
