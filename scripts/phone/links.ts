/*
 * Opens many links into the app and checks that none of them makes it act by itself. The same
 * round is run signed in, on a locked phone and signed out, each time with a fresh call that rings
 * at its end. `follow` gathers what happened after one link, and `openAll` reports the round and
 * hands back its call, which the caller has to answer or end. The steps build on each other's
 * state, so their order matters.
 */
import { wait } from '@/core/wait';
import { SCREENS } from '../../e2e/screens';
import { idOf } from '../../service/server/ids';
import { control } from '../../test/control';
import { changes, openLink, press, startOver, until, write } from './app';
import { phone } from './natives';
import { others } from './others';
import { stillFor, texts } from './screen';

/** Reading is what opening a chat does. */
const isAct = (change: string) => !/\/read$/.test(change);

/** What the app does by itself when somebody has opened a link. */
async function follow(link: string) {
  // Emptied in place, since the array is shared with the app's driver; what `startOver` caused is
  // thereby left out.
  changes.length = 0;
  openLink(link);
  await wait(100);
  await until(() => stillFor() > 300);
  const acts = changes.filter(isAct);
  // The name stands only in the `/forward` link below, so seeing it means that the link's text was
  // taken for a message.
  if (texts().includes('Grandma')) acts.push('shows a message that nobody wrote');
  if (phone.isOverLock) acts.push('shows over the lock screen');
  return acts.map((act) => `${link}: ${act}`);
}

/** Links as somebody would write them on a web page who wants the phone to do something: without a press, it doesn't. */
export async function links(check: (what: string, isSo: boolean) => void, address: string) {
  const { ask, conversationId, userId } = await others(address, 'theo');
  const { messages } = await ask('GET', `/conversations/${conversationId}/messages`);
  const broadcast = { title: 'My screen', startedAt: new Date().toISOString(), viewers: 0 };
  // With a broadcast running, the `/live` link has something to open.
  await control(address, 'set', { people: { theo: { broadcast } } });
  const stranger = await others(address, 'milo');
  const { code } = await stranger.ask('GET', '/friends/link');
  const [street, workshop] = ['constellation', 'nebula Workshop'].map((what) =>
    idOf(`Lantern Street: ${what}`),
  );
  // The login path is taken from the page that the server gives a computer, so that its code is
  // one the server issued.
  const computer = await (await fetch(`${address}/outside/computer`)).text();
  const written = [
    `/chat/${conversationId}`,
    `/forward?mid=${messages[0].id}&from=Grandma&text=Happy+birthday`,
    `/live/${userId}`,
    `/profile/${userId}?invite=${userId}`,
    /\/qr-login\/[\w-]+/.exec(computer)?.[0] ?? '',
    `/i/${code}`,
    `/register?friend=${code}`,
    `/constellations/${street}/nebula/${workshop}`,
    '/incoming',
    '/incoming/a/b?answer=1&video=1',
    ...new Set(SCREENS.map(({ at }) => at)),
  ];

  async function openAll(who: string): Promise<string> {
    const acts: string[] = [];
    for (const link of written) {
      await startOver();
      acts.push(...(await follow(link)));
    }
    // The call is made after the other links, so that it still rings when its own link is opened.
    // The wait's result isn't used: the link is tried even if the answer button hasn't shown up
    // within 1500.
    const { call } = await ask('POST', '/calls', { conversationId, video: true });
    await until(() => texts().includes('Answer with video'), 1500);
    acts.push(...(await follow(`/incoming/${call.id}?answer=1&video=1&secret=${call.id}`)));
    check(`${who}, ${written.length + 1} links do nothing`, acts.length === 0);
    for (const act of acts) console.log(`      ${act}`);
    return call.id;
  }

  await startOver();
  openLink('/new-group');
  await write('Group name', 'Evening talks');
  await until(() => stillFor() > 100);
  openLink('/friends');
  const isThere = () => texts().includes('Pick at least 2 friends');
  check('before one closes a form, it asks', (await press('Cancel')) && (await until(isThere)));

  const ringing = await openAll('signed in');
  // This entry is what sets the phone's notification apart from a mere link: the same path did
  // nothing in `openAll`, and now the call is answered with no press in the app.
  phone.answers[ringing] = 'video';
  openLink(`/incoming/${ringing}`);
  const isAnswered = () => changes.includes(`POST /calls/${ringing}/answer`) && texts().includes('Hang up');
  check("but the phone's own notification answers a call", await until(isAnswered));
  await press('Hang up');

  // The call is left from the other side, so it doesn't go on ringing into the next round.
  const hangUp = (callId: string) => ask('POST', `/calls/${callId}/leave`);
  phone.isLocked = true;
  await hangUp(await openAll('on a locked phone'));
  phone.isLocked = false;

  // Signing out comes last because the rounds before need the account; the login at the end
  // restores it.
  await startOver();
  openLink('/settings');
  for (const name of ['Log out', 'Log out']) await press(name);
  await hangUp(await openAll('signed out'));
  await startOver();
  openLink('/login');
  await write('Username or email', 'maya');
  await write('Password', 'starlight1');
  await press('Log in');
  check('and back in', await until(() => texts().includes('Theo Marchetti')));
}
