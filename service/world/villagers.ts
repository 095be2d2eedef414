/*
 * Describes the invented inhabitants, their profiles and the devices of one of them as plain data,
 * with small helpers building the repeated pieces: statuses, board tiles, headers and times.
 * `people` and `devices` are functions, so their times are reckoned back from the moment of each
 * call and don't grow stale in a long-running process; two calls can therefore give different
 * stamps. `PASSWORD`, by contrast, is made once, when the module loads. Entries refer to one
 * another through `idOf` of a username, and `lastSeen` and `joined` work out times that the
 * entries don't hold themselves.
 */
import type { StoredTile } from '@/core/records';
import { STEAM_HOST } from '@/rules';
import { DEFAULT_CONNECTION_SETTINGS } from '@/rules/connections';
import { streamUrl } from '@/rules/streams';
import { keepPassword } from '../people/passwords';
import { boardGame, played } from '../people/playedGames';
import type { Account } from '../people/state';
import { idOf } from '../server/ids';
import { DAY, HOUR, MINUTE, stamp } from '../server/time';
import { type Look, scene } from './drawings';

/** Everybody's here. */
export const PASSWORD = keepPassword('starlight1');

/**
 * An entry states only what is special about a person: apart from the two names, each account
 * field may be left out, and whoever builds the full account has to supply the rest. `link` is
 * excluded, so the type checker rejects an entry that tries to set it.
 */
type Villager = Partial<Omit<Account, 'link'>> & {
  /**
   * Also the key by which others refer to this person: `idOf` of it appears in `chosen` and
   * `hang.with`, and the talks name their speakers by it. Renaming somebody means changing those
   * places too, because a plain string gets no check from the compiler.
   */
  username: string;
  displayName: string;
  /**
   * May be missing, as it is for pip, otto and the two programs, so a reader of this field has to
   * cope with undefined.
   */
  look?: Look;
  /** Minutes since they were last there; 0 while they are. */
  seen?: number;
};

/**
 * Fills in the whole trio of status fields, so that an entry never sets one without the others.
 * Leaving out the text gives null, and the text has no end time in either case.
 */
const status = (status: Account['status']['status'], statusText: string | null = null) => ({
  status,
  statusText,
  statusTextEndsAt: null,
});

/**
 * A negative argument gives a moment still to come: `ago(-50 * MINUTE)` ends aiko's hang 50
 * minutes from now, and `ago(-12 * DAY)` puts otto's deletion twelve days ahead.
 */
const ago = (ms: number) => stamp(Date.now() - ms);

/**
 * Keeps the order of the names given. A name for which `boardGame` finds nothing becomes an empty
 * list, which `flatMap` flattens away, so a misspelt game is missing from the tile instead of
 * leaving a hole in it.
 */
const favorites = (...names: string[]): StoredTile => ({
  kind: 'games',
  games: names.flatMap((name) => boardGame(name) ?? []),
});

/**
 * Works out the id from the name without looking anything up: "Lantern Street" becomes
 * `idOf('Lantern Street: constellation')`. The tile points at the right place only if the
 * constellation's own id is made from exactly the same string, suffix included.
 */
const loves = (constellation: string): StoredTile => ({
  kind: 'constellation',
  constellationId: idOf(`${constellation}: constellation`),
});

/**
 * Each argument becomes one tag, so a phrase such as "map making" stays whole, unlike the
 * space-separated tags of the threads.
 */
const into = (...tags: string[]): StoredTile => ({ kind: 'into', tags });

const note = (text: string): StoredTile => ({ kind: 'note', text });

/**
 * Fixes the two measurements in one place, so headers differ only by the name handed to `scene`.
 */
const header = (name: string) => scene(name, 1200, 480);

/**
 * Characters 4 to 9 of a stamp are the month and day with their dashes, so on 21 May this gives
 * "1996-05-21". It makes it lena's birthday on whichever day `people` is called. As 1996 was a
 * leap year, 29 February gives a real date as well.
 */
const today = () => `1996${stamp().slice(4, 10)}`;

/** Everybody here is invented. Maya knows the first eleven. */
export const people = (): Villager[] => [
  {
    username: 'maya',
    displayName: 'Maya Lindqvist',
    look: [5, 0, 3, 0, 2, 2],
    pronouns: 'she/her',
    bio: 'Draws maps of places that don’t exist. Usually outside.',
    birthday: '1997-05-21',
    status: status('online', 'Packing for the hike 🥾'),
    header: header('the coast from above'),
    board: [
      into('hiking', 'map making', 'sourdough', 'board games'),
      note('Ask me about the lighthouse trip.'),
      loves('Lantern Street'),
      favorites('Paper Lanterns', 'Nine Small Islands'),
    ],
    games: [
      { ...played('Paper Lanterns', 96, ago(1.2 * DAY)), favorite: true },
      played('Nine Small Islands', 41, ago(6 * DAY)),
      played('Chess for Two Cats', 3, ago(50 * DAY)),
      { ...played('Goat Island', 61, ago(4 * DAY)), hidden: true },
    ],
    connections: [
      {
        provider: 'twitch',
        displayName: 'maya_draws_maps',
        linkedAt: ago(52 * DAY),
        settings: {
          ...DEFAULT_CONNECTION_SETTINGS,
          tellFriends: 'chosen',
          chosen: ['theo', 'kofi'].map(idOf),
        },
      },
      {
        provider: 'steam',
        displayName: 'maya-lindqvist',
        linkedAt: ago(200 * DAY),
        settings: { ...DEFAULT_CONNECTION_SETTINGS, myGames: false },
        gameCount: 43,
        syncedAt: ago(5 * HOUR),
      },
    ],
    gameLinks: [
      {
        id: idOf('game link of maya'),
        serverName: 'Harbour Nights',
        playerName: 'Captain Lindqvist',
        lastUsedAt: ago(26 * HOUR),
      },
    ],
    apps: [
      {
        appId: 'quivel-help',
        name: 'Help centre',
        firstParty: true,
        scopes: ['email'],
        constellations: [],
      },
      {
        appId: 'trailhead',
        name: 'Trailhead Journal',
        firstParty: false,
        scopes: ['email', 'roles'],
        constellations: ['Lantern Street', 'Paper Lanterns Guild'],
      },
    ],
  },
  {
    username: 'theo',
    displayName: 'Theo Marchetti',
    look: [1, 1, 0, 1, 1, 1],
    pronouns: 'he/him',
    bio: 'Bikes, bread and bad puns.',
    seen: 14,
    status: status('online', 'Fixing something that wasn’t broken'),
    header: header('road home'),
    steamUrl: `https://${STEAM_HOST}/id/theo_on_two_wheels`,
    board: [
      loves('Sourdough Society'),
      note('Will trade bread for a working bicycle bell.'),
      favorites('Bakery at the End of Time', 'Grandpa’s old pinball'),
      into('cycling', 'baking', 'synths', 'bad puns'),
    ],
    games: [
      { ...played('Bakery at the End of Time', 28, ago(2 * DAY)), favorite: true },
      played('Paper Lanterns', 17, ago(9 * DAY)),
      { ...played('Kites Over Harrow', 2, ago(3 * HOUR)), steam: true },
    ],
  },
  {
    username: 'ines',
    displayName: 'Inês Duarte',
    look: [4, 2, 1, 3, 4, 0],
    pronouns: 'she/her',
    bio: 'Marine biologist. Yes, I have met an octopus. No, it didn’t like me.',
    header: header('the tide goes out'),
    board: [
      note('Tide tables are poetry.'),
      loves('Tidepool Study Circle'),
      into('octopuses', 'cold water', 'very long books', 'fado'),
    ],
    games: [played('The Tidal Post Office', 54, ago(5 * DAY)), played('Deep Quiet', 4, ago(11 * DAY))],
    seen: 3 * 60,
    twoStep: { enabled: true, phone: '+15550100142', backupCodes: ['tide-pool'] },
  },
  {
    username: 'jonas',
    displayName: 'Jonas Weller',
    look: [2, 0, 2, 1, 0, 0],
    bio: 'Fixes clocks. Is late.',
    seen: 26 * 60,
    header: header('workshop hills'),
    board: [favorites('Chess for Two Cats'), note('If it ticks, I want to see it.')],
    games: [{ ...played('Chess for Two Cats', 73, ago(1.5 * DAY)), favorite: true }],
  },
  {
    username: 'priya',
    displayName: 'Priya Raman',
    look: [6, 2, 0, 0, 3, 2],
    pronouns: 'she/her',
    bio: 'Runs a tiny bookshop. Runs, generally.',
    header: header('morning run'),
    board: [
      into('short stories', 'half marathons', 'cardamom'),
      note('Book of the month: anything with a map in it.'),
    ],
    simulated: 'computer',
    status: status('away', 'At the shop until six'),
  },
  {
    username: 'kofi',
    displayName: 'Kofi Mensah',
    look: [3, 4, 0, 1, 3, 0],
    pronouns: 'he/him',
    bio: 'Pilot of a paper boat. Ask me about whales.',
    header: header('paper boats at dusk'),
    simulated: 'computer',
    activity: { name: 'Paper Lanterns', since: ago(47 * MINUTE) },
    streams: [
      {
        source: 'twitch',
        title: 'Looking for the white whale, again',
        game: 'Paper Lanterns',
        url: streamUrl('twitch', 'kofis_paper_boat') ?? '',
        startedAt: ago(40 * MINUTE),
      },
    ],
    board: [
      { kind: 'playing' },
      loves('Paper Lanterns Guild'),
      favorites('Paper Lanterns', 'Penguin Parliament', 'Deep Quiet'),
    ],
    games: [
      { ...played('Paper Lanterns', 412, ago(0)), favorite: true },
      played('Penguin Parliament', 88, ago(10 * DAY)),
      played('Deep Quiet', 35, ago(25 * DAY)),
    ],
  },
  {
    username: 'lena',
    displayName: 'Lena Hofstad',
    look: [0, 0, 4, 4, 4, 2],
    bio: 'Cello by day, cello by night.',
    header: header('concert in the hills'),
    board: [note('Currently losing an argument with Bach.'), loves('Tidepool Study Circle')],
    birthday: today(),
    seen: 55,
  },
  {
    username: 'sam',
    displayName: 'Sam Okafor',
    look: [1, 3, 0, 3, 6, 1],
    pronouns: 'they/them',
    simulated: 'phone',
    status: status('dnd', 'Exam week, be kind'),
  },
  {
    username: 'aiko',
    displayName: 'Aiko Tanabe',
    look: [2, 1, 0, 2, 1, 0],
    bio: 'Small drawings of large animals.',
    header: header('elephants behind the mountains'),
    board: [into('ink', 'elephants', 'night trains', 'matcha'), note('Commissions open, whales first.')],
    simulated: 'phone',
    hang: { until: ago(-50 * MINUTE), with: ['maya', 'theo', 'sam'].map(idOf) },
  },
  { username: 'rafa', displayName: 'Rafa Molina', look: [4, 2, 1, 1, 5, 2], seen: 5 * 24 * 60 },
  {
    username: 'nora',
    displayName: 'Aunt Nora',
    look: [3, 0, 6, 2, 2, 1],
    bio: 'I type with one finger and I am proud of it.',
    seen: 9 * 60,
  },
  { username: 'pip', displayName: 'Pip Lindqvist', restricted: true, birthday: '2012-09-02', seen: 20 * 60 },

  { username: 'milo', displayName: 'Milo Brandt', look: [5, 1, 1, 1, 4, 1] },
  { username: 'greta', displayName: 'Greta Oduya', look: [0, 3, 0, 2, 2, 0] },
  { username: 'ezra', displayName: 'Ezra Lund', look: [1, 0, 2, 4, 3, 0] },
  { username: 'otto', displayName: 'Otto Varga', deleteAfter: ago(-12 * DAY) },

  { username: 'harbourmaster', displayName: 'Harbourmaster', program: 'bot', simulated: 'computer' },
  { username: 'lookout', displayName: 'Lookout', program: 'tool', simulated: 'computer' },
];

/** Where maya is signed in besides the window that plays her phone. */
export const devices = () => [
  { deviceName: 'Firefox on Linux', platform: 'web', appVersion: '1.0.0', lastUsedAt: ago(3 * HOUR) },
  { deviceName: 'Android · Kitchen tablet', appVersion: '1.0.0', lastUsedAt: ago(2 * DAY) },
  { platform: 'desktop', lastUsedAt: ago(40 * DAY) },
];

/**
 * Somebody without `seen`, such as milo, counts as last there two days ago. The default applies to
 * undefined only, so an explicit 0 still means now.
 */
export const lastSeen = ({ seen = 2 * 24 * 60 }: Villager) => ago(seen * MINUTE);

/**
 * A higher `n` means a later arrival, in steps of 17 days and 3 hours: 0 gives 400 days ago, 10
 * gives 228 days and 18 hours ago. The steps use up the 400 days after 23, which gives 6 days and
 * 3 hours ago; from 24 on the moment would lie in the future.
 */
export const joined = (n: number) => ago(400 * DAY - n * (17 * DAY + 3 * HOUR));
