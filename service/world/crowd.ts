/*
 * Makes up accounts in bulk as members of one constellation, and seats a few of them in a voice
 * chat. letCrowdTalk chooses from the member map and state.accounts, which letCrowdIn adds to, so
 * the crowd has to be let in first.
 */
import { dropIn } from '../calls/course';
import type { Chat } from '../chats/state';
import type { Constellation, StoredNebula } from '../constellations/state';
import { newPlace } from '../constellations/state';
import { setVoiceMute } from '../constellations/voice';
import { type Account, newAccount } from '../people/state';
import type { Service } from '../server/frame';
import { idOf } from '../server/ids';
import { stamp } from '../server/time';
import { PASSWORD } from './villagers';

const FIRST =
  'Abel Birte Cosmo Dunya Elio Frida Goran Hanako Idris Juno Kamal Liv Mateo Nadia Otis Pilar Quinn Runa Silas Tamsin Ugo Vera Wren Yusuf Zora'.split(
    ' ',
  );
const LAST = 'Abara Berg Castillo Dahl Ekwueme Fontaine Grieg Haddad Ishii Jansson Kowal'.split(' ');

/** Lets so many people in whom nobody knows. A few of them are always there. */
export function letCrowdIn({ state }: Service, cx: Constellation, count: number) {
  for (let at = 0; at < count; at++) {
    const first = FIRST[at % FIRST.length] ?? '';
    // The last name moves on once the 25 first names are used up: 27 gives first name 2 and last
    // name 1, Cosmo Berg.
    const last = LAST[Math.floor(at / FIRST.length) % LAST.length] ?? '';
    const one: Account = newAccount({
      id: idOf(`${cx.id}: ${at}`),
      username: `${first}_${cx.id.slice(0, 6)}_${at + 1}`.toLowerCase(),
      displayName: `${first} ${last}`,
      password: PASSWORD,
      simulated: at % 7 === 0 ? 'computer' : null,
    });
    state.accounts.set(one.id, one);
    cx.members.set(one.id, { ...newPlace(), welcomedAt: stamp() });
    // Membership is kept on both sides, in cx.members and in the account's own list, so both are
    // written.
    one.constellations.push(cx.id);
  }
}

const TALKING = 7;

/** Some of them meet in a voice nebula, where one shows their screen and another has to be quiet. */
export function letCrowdTalk(service: Service, cx: Constellation, nebula: StoredNebula, chat: Chat) {
  const people = [...cx.members.keys()].flatMap((id) => service.state.accounts.get(id) ?? []);
  // Map keys keep their order of insertion, so these are the simulated members who came last, or
  // fewer if there aren't seven.
  const talking = people.filter(({ simulated }) => simulated).slice(-TALKING);
  dropIn(service, chat, talking);
  const [first, second] = talking;
  if (first) first.broadcast = { title: 'Where the stalls stand', startedAt: stamp(), viewers: 0 };
  if (second) setVoiceMute(cx, nebula, second.id, true);
}
