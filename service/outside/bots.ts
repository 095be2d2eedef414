import type { MessageButton } from '@/core/records';
import { may } from '../constellations/access';
import type { Constellation } from '../constellations/state';
import type { Account } from '../people/state';
import { refuse } from '../server/http';

/** Somebody in a constellation said something to a bot. */
type Told = {
  cx: Constellation;
  by: Account;
  /** What stands behind the command. */
  text: string;
  /** Writes where it was said. */
  say: (body: string, buttons?: MessageButton[]) => undefined;
};

/** What the person is told in passing, if anything; false: the program doesn't answer. */
type Reply = string | undefined | false;

type Program = {
  commands: { name: string; description: string; run: (told: Told) => Reply }[];
  /** By their ids. */
  buttons: Record<string, (told: Told) => Reply>;
};

const harbourmaster: Program = {
  commands: [
    {
      name: 'tide',
      description: 'When the water turns',
      run: ({ say, text }) => say(`High water${text && ` at ${text}`}: 18:40. Low again at 0:52.`),
    },
    {
      name: 'muster',
      description: 'Asks who sails along',
      run: ({ say, text }) => say(text ? `Who sails along? ${text}` : 'Who sails along?', CREW_BUTTONS),
    },
    {
      name: 'gate',
      description: 'Opens the harbour, for officers',
      run({ cx, by, say }) {
        if (!may(cx, by.id, 'timeoutKick')) refuse(403, 'Only officers can open the harbour.');
        return say('The harbour is open. Mind the green lever.');
      },
    },
    { name: 'fog', description: 'Asks the lighthouse, if it’s awake', run: () => false },
  ],
  buttons: {
    sail: ({ by }) => `You’re on the list, ${by.displayName.split(' ')[0]}.`,
    wave: () => undefined,
    bell: () => false,
    sink: () => refuse(403, 'Boats are only sunk by their captains.'),
  },
};

export const CREW_BUTTONS: MessageButton[] = [
  { id: 'sail', label: 'Sail along', style: 'primary' },
  { id: 'wave', label: 'Wave from the pier' },
  { id: 'bell', label: 'Ring the bell' },
  { id: 'sink', label: 'Sink it', style: 'danger' },
];

/** What runs behind the bots, by their usernames. */
export const programs: Record<string, Program> = { harbourmaster };
