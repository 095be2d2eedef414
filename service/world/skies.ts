/*
 * Describes the constellations of the seeded world as plain data, with a few small builders for
 * the parts that repeat. A Sky refers to people, roles and nebulas by name, and seeding turns
 * those names into ids or looks them up, so the same spelling has to be used in the plan, the
 * members, the talks and the unread counts. Talks and deeds carry times counted back from now,
 * which keeps the world equally fresh at each start. Nothing here touches the service's state:
 * seedConstellations walks the exported list and does the work.
 */
import type { LiveCard } from '@/core/records';
import { TWITCH_HOST, YOUTUBE_HOST } from '@/rules';
import { CONSTELLATION_TEMPLATES } from '@/rules/constellationTemplates';
import { DEFAULT_VIDEO_MESSAGE, liveAlertText } from '@/rules/liveAlerts';
import type { Plan } from '../constellations/founding';
import type { Constellation } from '../constellations/state';
import { CREW_BUTTONS } from '../outside/bots';
import { idOf } from '../server/ids';
import type { Extras, Line, Talk } from './story';

/**
 * The role is the name of one in the same constellation, and it works in two directions. It
 * becomes the answer's role id in the onboarding questions, and seeding also uses it to decide
 * what a member has answered: sam holds "Tower runner" in the guild, so he is taken to have picked
 * "Fast". Without a role, an answer gets an empty list of role ids and no seeded member is shown
 * as having chosen it.
 */
type Answer = [emoji: string, label: string, description: string | null, role?: string];

/**
 * One entry of the log, written as a tuple. The time has the form of a talk's, such as "9d 17:05",
 * and actor and target are usernames that lookBack turns into ids. A missing target or missing
 * details become null. The log is sorted again together with the joins, so the order of deeds
 * matters only if somebody is banned twice: the bans are set one after another, and the last one
 * in the list stays.
 */
type Deed = [
  since: string,
  actor: string,
  action: string,
  target?: string,
  details?: Constellation['log'][number]['details'],
];

/** A constellation of the seeded world. Roles are given by name. */
export type Sky = Pick<Constellation, 'name' | 'visibility'> &
  Partial<Pick<Constellation, 'type' | 'tags' | 'description'>> & {
    /**
     * The username of an account that has to exist before seeding: without it the whole
     * constellation is skipped, with no error. The owner founds the constellation and is handed to
     * found directly, which is why none of the skies below repeats the owner among its members.
     */
    owner: string;
    /** How many days ago it began. */
    days: number;
    /** The others, each with their roles. */
    members: Record<string, string[]>;
    /** Filled up with others until there are so many. */
    crowd?: number;
    /**
     * What the constellation is founded with: its accent, roles, rules and categories. The nebula
     * names in it are the keys that talks, unread, voice and crowdTalksIn are matched against,
     * exactly and with upper and lower case. A key that fits no nebula is passed over in silence,
     * so after renaming a nebula here its conversation is simply absent. "Admin" and "Moderator"
     * are given to members below although the plans written out here don't list them among their
     * roles.
     */
    plan: Plan;
    /**
     * Asked of newcomers. Onboarding is enabled only when there is at least one question. The ids
     * are made from the constellation's name with the title, and for an answer with the title and
     * the label, so titles must differ within a constellation and labels within a question.
     * Rewording either one changes its id. Multi and required count as false when they are left
     * out.
     */
    questions?: { title: string; multi?: boolean; required?: boolean; answers: Answer[] }[];
    /** By the nebula's name. */
    talks?: Record<string, Talk[]>;
    /** How many of its last messages Maya hasn't read. */
    unread?: Record<string, number>;
    /**
     * Usernames, by the name of the voice nebula they are sitting in when the world starts. On the
     * street, kofi and aiko are on the "Front steps". A username without an account is dropped and
     * the others still go in, while a nebula that isn't named here starts with nobody from this
     * list.
     */
    voice?: Record<string, string[]>;
    /** The voice nebula where some of the crowd talk. A moderator has muted one of them. */
    crowdTalksIn?: string;
    /** Who waits to be let in, with a note. */
    requests?: Record<string, string>;
    /** What was done to whom, newest first: "banned" also keeps them out. */
    deeds?: Deed[];
    /** Maya is invited by the owner. */
    invites?: boolean;
    /** The code of an invite link that never ends. */
    link?: string;
    /** Landscapes, by their names. */
    icon?: string;
    /**
     * Drawn 1200 wide and 400 high, where the icon is a square of 512. Both are handed to the same
     * drawing function by name, and leaving either one out gives the constellation null in its
     * place.
     */
    banner?: string;
  };

/**
 * The extras for a line that reports somebody joining. Its name is that of the constellation; the
 * person is the one who speaks the line, as in "sam: " on the street. The result is a plain
 * object, so it can be spread together with others: greta's arrival in the guild also carries
 * reactions.
 */
const joins = (name: string): Extras => ({ event: { type: 'cxJoined', name } });

/** What is posted when a channel that the constellation follows has something new. */
const alert = (card: LiveCard): Line => [
  `lookout: ${liveAlertText(card.kind === 'live' ? '' : DEFAULT_VIDEO_MESSAGE, card)}`,
  {
    liveCard: card,
    linkPreview: { url: card.url, title: card.title, image: { width: 1280, height: 720 } },
  },
];

/**
 * Builds a forum's tags from a short map: { give: 'green' } becomes one tag named "give", coloured
 * green, with the id of "tag give" and open to more than the staff. The tags keep the order in
 * which they are written. The id comes from the name alone, without the constellation, and the two
 * forums written out here have no tag name in common.
 */
const tags = (names: Record<string, 'blue' | 'red' | 'green' | 'violet' | 'amber' | 'gray'>) =>
  Object.entries(names).map(([name, color]) => ({ id: idOf(`tag ${name}`), name, color, staffOnly: false }));

/**
 * Looks up a founding plan by its id. An unknown id doesn't fail: it falls back to the first
 * template, so a misspelt one shows up as the wrong nebulas rather than as an error. The result is
 * the shared template itself and not a copy. That is why the skies that change something spread it
 * into a new object, and why the lists inside must not be altered in place.
 */
const template = (id: string) =>
  CONSTELLATION_TEMPLATES.find((one) => one.id === id) ?? (CONSTELLATION_TEMPLATES[0] as Plan);

/**
 * Maya's own constellation. It has to stay first in skies, since her pinned nebulas are looked up
 * by name in the first constellation she has, and "over-the-fence", "swap-shelf" and "Front steps"
 * are the ones sought. The unread counts fit the talks: the last one over the fence has four lines
 * and the last notice is a single line, so Maya finds exactly those new. Adding a line to either
 * talk calls for a new count. Poll votes are ids, hence the idOf, while reactions are written as
 * usernames.
 */
const street: Sky = {
  name: 'Lantern Street',
  owner: 'maya',
  visibility: 'invite',
  type: 'friends',
  description: 'Everybody from number 3 to number 41, and whoever walks past often enough.',
  days: 74,
  link: 'LANTERN41',
  members: {
    theo: ['Admin', 'Night owl'],
    priya: ['Moderator', 'Garden crew'],
    kofi: ['Night owl'],
    aiko: [],
    lena: ['Night owl'],
    jonas: ['Garden crew'],
    sam: [],
    ines: ['Garden crew'],
  },
  plan: {
    accent: 'lagoon',
    roles: [
      { name: 'Garden crew', color: 'green', selfAssign: true },
      { name: 'Night owl', color: 'violet', selfAssign: true },
    ],
    rules: [
      'Be the neighbour you’d like to have.',
      'Quiet after ten, in the yard and in here.',
      'Borrowed things come home with their lids.',
    ],
    categories: [
      {
        name: 'The street',
        nebulas: [
          { name: 'notice-board', kind: 'text', topic: 'Dates and decisions, nothing else', readOnly: true },
          { name: 'over-the-fence', kind: 'text', topic: 'Everything between hello and good night' },
          { name: 'garden', kind: 'text', topic: 'Beds, bulbs and slugs', roles: ['Garden crew'] },
          { name: 'cats-of-the-street', kind: 'text', optional: true },
          {
            name: 'swap-shelf',
            kind: 'forum',
            topic: 'Give, lend, look for',
            forum: {
              tags: tags({ give: 'green', lend: 'blue', wanted: 'amber', gone: 'gray' }),
              requireTag: true,
              guidelines: 'One thing a signal, with a picture if you can. Mark it “gone” when it has left.',
            },
          },
        ],
      },
      {
        name: 'Doors open',
        nebulas: [
          { name: 'Front steps', kind: 'voice' },
          { name: 'Workshop', kind: 'voice' },
        ],
      },
      {
        name: 'Keepers',
        roles: ['Admin', 'Moderator'],
        nebulas: [{ name: 'keepers-table', kind: 'text', topic: 'What the keepers have to settle' }],
      },
    ],
  },
  voice: { 'Front steps': ['kofi', 'aiko'] },
  requests: { greta: 'Number 17, since March. I own a very long ladder.', rafa: '' },
  deeds: [
    ['9d 17:05', 'maya', 'roles_changed', 'lena'],
    ['16d 22:41', 'priya', 'timed_out', 'sam', { length: '1h', reason: 'Drumming after ten' }],
    [
      '16d 22:40',
      'priya',
      'message_deleted',
      'sam',
      { nebula: 'over-the-fence', excerpt: 'Who needs sleep anyway' },
    ],
    ['33d 9:20', 'theo', 'banned', 'ezra', { reason: 'Sold the street’s ladder. Twice.' }],
    ['60d 12:00', 'maya', 'role_created', undefined, { name: 'Night owl' }],
  ],
  unread: { 'notice-board': 1, 'over-the-fence': 4 },
  talks: {
    'notice-board': [
      [
        '40d 9:00',
        'maya: The street party is on the last Saturday of the month. Tables come from number 12.',
      ],
      [
        '12d 18:30',
        [
          'theo: Water is off on Tuesday from nine to noon. Fill a kettle, fill a neighbour’s kettle.',
          { pinned: true, react: { '👍': 'maya kofi lena jonas sam' } },
        ],
      ],
      ['3h', 'priya: @everyone The lamp at number 20 is being mended tonight. Bring a torch if you go past.'],
    ],
    'over-the-fence': [
      [
        '33d 19:10',
        ['sam: ', joins('Lantern Street')],
        'theo: Sam! Number 17 has a name at last',
        'sam: It has a name and no curtains. Please look away until Thursday',
        ['lena: We’ve been looking away since Monday', { react: { '😂': 'sam theo maya' } }],
      ],
      [
        '24d 18:45',
        'jonas: Whose ladder is in my hedge?',
        ['kofi: Define “whose”', { reply: 1, react: { '😂': 'maya jonas' } }],
        'maya: It’s the street’s ladder. It lives where it was last needed',
        'jonas: Then my hedge needs it, apparently',
      ],
      [
        '15d 21:00',
        [
          'lena: Moon over the roofs, just now',
          { photos: ['moon-over-roofs.jpg'], react: { '😍': 'maya priya aiko' } },
        ],
        'aiko: I ran out in socks for this',
        'ines: Worth a sock',
      ],
      [
        '6d 17:30',
        'kofi: I’m making stew for eight and I am one person',
        'theo: Seven people are putting on shoes',
        ['maya: Six. Theo counts twice when there’s stew', { react: { '❤️': 'kofi theo' } }],
      ],
      [
        '2d 8:20',
        [
          'priya: ',
          {
            poll: {
              question: 'What colour for the bench?',
              options: [
                { text: 'Green, like the old one', votes: ['jonas', 'ines', 'maya'].map(idOf) },
                { text: 'Yellow!', votes: ['kofi', 'aiko', 'sam', 'lena'].map(idOf) },
                { text: 'Leave it alone', votes: [idOf('theo')] },
              ],
              multi: false,
              closedAt: null,
            },
          },
        ],
        'theo: I stand by my answer. The bench has been through enough',
      ],
      [
        '45m',
        'sam: Somebody left a pie on my step. No note. Still warm',
        'lena: That’s how it starts',
        ['aiko: How what starts', { reply: 1 }],
        'sam: @maya was it you? It has a little lighthouse on it',
      ],
    ],
    garden: [
      [
        '28d 10:15',
        'jonas: The beans are up! All four of them',
        'priya: Out of how many?',
        ['jonas: I’d rather talk about the four', { react: { '🌱': 'priya ines' } }],
      ],
      [
        '5d 7:50',
        'ines: Slugs: 3. Lettuce: 0.',
        'maya: Jam jar lids with a sip of beer. My aunt swears by it',
      ],
    ],
    'cats-of-the-street': [
      [
        '9d 16:00',
        ['aiko: Grey one with the white sock, asleep in my flower pot', { react: { '🐱': 'maya sam lena' } }],
        'sam: That’s Gerald. Gerald has three homes and no shame',
      ],
    ],
    'keepers-table': [
      [
        '11d 20:00',
        'theo: Do we need a rule about the drums at number 9?',
        'priya: Let’s try a cake first',
        ['maya: Cake, then rules. In that order, always', { react: { '👍': 'theo priya' } }],
      ],
    ],
  },
};

/**
 * The constellation that shows onboarding questions with roles behind them. Kofi and the nine
 * listed members make ten, the number that the milestone event in "harbour" announces, so adding
 * somebody here means changing it there too. Maya is second in the list, which puts her joining at
 * 120 - 1 - 1 = 118 days ago, and her "Harbour crew" role marks "Slowly" as her answer to the
 * first question. Theo has only "Moderator", which no answer gives, so his answers stay empty. The
 * accounts harbourmaster and lookout are listed as members because they post in the talks.
 */
const guild: Sky = {
  name: 'Paper Lanterns Guild',
  owner: 'kofi',
  visibility: 'approval',
  type: 'gaming',
  tags: ['paper lanterns', 'co-op', 'chill'],
  description: 'We float slowly, we crash gently, and somebody always waits at the harbour.',
  days: 120,
  link: 'HARBOUR77',
  icon: 'festival lanterns',
  banner: 'the bay by night',
  members: {
    theo: ['Moderator'],
    maya: ['Harbour crew'],
    aiko: ['Tower runner', 'Harbour crew'],
    sam: ['Tower runner'],
    jonas: [],
    milo: ['Tower runner'],
    greta: ['Harbour crew'],
    harbourmaster: [],
    lookout: [],
  },
  plan: {
    accent: 'violet',
    roles: [
      { name: 'Tower runner', color: 'red', selfAssign: false },
      { name: 'Harbour crew', color: 'lagoon', selfAssign: false },
      { name: 'Early boat', color: 'green', selfAssign: true },
    ],
    rules: ['Nobody is left on an island.', 'Spoilers for the last lantern stay in #guides.'],
    categories: [
      {
        name: 'Shore',
        nebulas: [
          { name: 'landing', kind: 'text', topic: 'Come in, shake off the water' },
          { name: 'crew-wanted', kind: 'text', topic: 'Who sails tonight?' },
          { name: 'screenshots', kind: 'text', optional: true },
          {
            name: 'guides',
            kind: 'forum',
            forum: {
              tags: tags({ route: 'blue', puzzle: 'violet', solved: 'green', spoiler: 'red' }),
              requireTag: false,
              guidelines: null,
            },
          },
        ],
      },
      {
        name: 'Out at sea',
        nebulas: [
          { name: 'high-tower', kind: 'text', topic: 'Runs against the clock', roles: ['Tower runner'] },
          { name: 'harbour', kind: 'text', topic: 'Slow trips and trading', roles: ['Harbour crew'] },
          { name: 'Lantern deck', kind: 'voice' },
          { name: 'Quiet deck', kind: 'voice' },
        ],
      },
      {
        name: 'Bridge',
        roles: ['Admin', 'Moderator'],
        nebulas: [{ name: 'officers', kind: 'text' }],
      },
    ],
  },
  questions: [
    {
      title: 'How do you like to sail?',
      required: true,
      answers: [
        ['🗼', 'Fast', 'Towers, timers, a little shouting', 'Tower runner'],
        ['⚓', 'Slowly', 'Harbours, trading, tea', 'Harbour crew'],
      ],
    },
    {
      title: 'When are you around?',
      multi: true,
      answers: [
        ['🌅', 'Mornings', null, 'Early boat'],
        ['🌙', 'Evenings', null],
        ['🎲', 'No idea, ever', null],
      ],
    },
  ],
  unread: { landing: 3, harbour: 2 },
  talks: {
    landing: [
      [
        '35d 20:15',
        ['greta: ', { ...joins('Paper Lanterns Guild'), react: { '👋': 'maya kofi theo' } }],
        'kofi: Welcome aboard, Greta! Don’t touch the green lever',
        ['greta: Which one is the green lever', { react: { '😂': 'kofi aiko theo' } }],
        'theo: That was the green lever',
      ],
      [
        '21d 19:00',
        ['aiko: Chapter four is out and the whales SING', { react: { '🐋': 'maya kofi sam greta' } }],
        'milo: No spoilers, I’m still stuck on the island with the goat',
        'aiko: Feed the goat, Milo',
      ],
      [
        '8d 21:30',
        ['kofi: The bay from my boat on festival night', { photos: ['festival-bay.jpg', 'festival.jpg'] }],
        'jonas: I’m the ripple on the left',
      ],
      [
        '1d 18:00',
        [
          'harbourmaster: Festival run on Friday at eight. Who sails along?',
          { buttons: CREW_BUTTONS, react: { '⛵': 'kofi greta' } },
        ],
      ],
      [
        '2h',
        'kofi: Festival run on Friday at eight, whoever is there floats',
        'greta: In! Do we have a lantern for new people?',
        'kofi: @maya draws them. Will you make one for Friday? 🏮',
      ],
    ],
    'crew-wanted': [
      ['18d 18:20', 'sam: Two for the storm gate?', 'jonas: One and a half, I have to cook', 'sam: Deal'],
      ['4d 20:05', 'milo: Anyone for the tower? My record is eleven minutes and a broken mast'],
      [
        '1d 20:10',
        alert({
          site: 'youtube',
          url: `https://www.${YOUTUBE_HOST}/watch?v=paperlantrn`,
          kind: 'video',
          channelName: 'Slow Boats',
          title: 'Every harbour in the game, from the quietest to the one with the goose',
          viewers: null,
        }),
      ],
      [
        '1d 21:00',
        alert({
          site: 'twitch',
          url: `https://www.${TWITCH_HOST}/theo_floats`,
          kind: 'live',
          channelName: 'theo_floats',
          title: 'Storm gate with one oar',
          game: 'Paper Lanterns',
          viewers: 1240,
        }),
        'sam: One oar more than last time',
      ],
    ],
    screenshots: [['13d 22:10', ['theo: It’s not crooked, it’s windy', { photos: ['windy-boat.jpg'] }]]],
    'high-tower': [
      [
        '7d 21:00',
        'sam: 9:42!',
        ['milo: WHAT. How', { react: { '🔥': 'sam aiko' } }],
        'sam: I stopped waving back at the gulls',
      ],
    ],
    harbour: [
      [
        '12d 18:00',
        ['kofi: ', { event: { type: 'cxMilestone', name: 'Paper Lanterns Guild', members: 10 } }],
        'kofi: @Harbour crew ten of us! Bring the long table',
      ],
      [
        '10d 17:45',
        'greta: Trading two blue paper sheets for any kind of fish',
        ['maya: I have a fish with opinions', { react: { '😂': 'greta aiko' } }],
      ],
      ['5h', 'aiko: The tea boat is at the east pier until tonight', 'greta: On my way, holding a fish'],
    ],
    officers: [
      ['6d 12:00', 'theo: Two people asked to join, both polite, one in rhyme', 'kofi: Rhyme goes first'],
    ],
  },
};

/**
 * Founded from the "study" template, so the nebulas that its talks name, such as "homework-help",
 * and the roles "Writing" and "Science" must match what that template contains. If the template
 * renames a nebula, the talk kept under the old name is no longer told. There are no questions,
 * which leaves onboarding disabled, and the empty unread means that Maya has read everything. Rafa
 * is fifth in the list and so joined 51 - 1 - 4 = 46 days ago.
 */
const tide: Sky = {
  name: 'Tidepool Study Circle',
  owner: 'ines',
  visibility: 'public',
  type: 'study',
  tags: ['biology', 'sea', 'exams'],
  description: 'We learn things with too many legs. Questions welcome, also wet ones.',
  days: 51,
  members: { maya: ['Moderator'], lena: [], priya: ['Writing'], sam: ['Science'], rafa: ['Science'] },
  plan: template('study'),
  unread: {},
  talks: {
    resources: [
      [
        '30d 16:00',
        [
          'ines: Everything about anemones, in one long evening https://shore.example/anemones',
          {
            pinned: true,
          },
        ],
        'maya: The drawings!!',
      ],
    ],
    'homework-help': [
      [
        '16d 19:20',
        'sam: Why is the tide late every day? Is it me?',
        'ines: It’s the moon. It moves on a little while we turn, so we need 50 minutes more to catch up',
        ['sam: So it is the moon’s fault', { reply: 1, react: { '🌙': 'ines maya rafa' } }],
      ],
      ['2d 18:10', 'rafa: Does a starfish know where it’s going?', 'ines: One arm does. The others vote'],
    ],
    'off-topic': [['9d 12:30', 'lena: Studying with a cello is also studying', 'priya: We can hear that']],
  },
};

/** Places that Maya could join. */
const elsewhere: Sky[] = [
  {
    name: 'Sourdough Society',
    owner: 'priya',
    visibility: 'public',
    type: 'other',
    tags: ['baking', 'bread', 'chill'],
    description: 'Starters with names, loaves with holes, people with flour on them.',
    days: 200,
    members: { nora: ['Crust crew'], jonas: ['Sweet tooth'], theo: ['Moderator'] },
    plan: {
      ...template('friends'),
      roles: [
        { name: 'Crust crew', color: 'lagoon', selfAssign: true },
        { name: 'Sweet tooth', color: 'red', selfAssign: true },
      ],
      categories: [
        ...template('friends').categories,
        {
          name: 'By the oven',
          nebulas: [
            { name: 'crusts-and-crumbs', kind: 'text', roles: ['Crust crew'] },
            { name: 'buns', kind: 'text', topic: 'Anything with a glaze', roles: ['Sweet tooth'] },
            { name: 'oven-window', kind: 'text', topic: 'Only pictures, only rising', optional: true },
          ],
        },
      ],
    },
    questions: [
      {
        title: 'What comes out of your oven?',
        multi: true,
        required: true,
        answers: [
          ['🍞', 'Bread', 'Crusts, holes, patience', 'Crust crew'],
          ['🥐', 'Sweet things', 'Buns, cakes, no regrets', 'Sweet tooth'],
          ['🔥', 'Smoke', 'We have all been there'],
        ],
      },
      {
        title: 'Does your starter have a name?',
        answers: [
          ['🫙', 'Of course', null],
          ['🤫', 'It hasn’t told me', null],
        ],
      },
    ],
    talks: {
      general: [['3d 7:00', 'nora: Mine has risen out of the bowl and into the cupboard']],
      buns: [['6d 16:20', 'jonas: Twelve buns went into the oven. Eleven came out. I have questions']],
      'crusts-and-crumbs': [['2d 8:05', 'nora: It sang! The crust SANG when it cooled down']],
    },
  },
  {
    name: 'Observatory Hill',
    owner: 'greta',
    icon: 'a hill',
    banner: 'a sky full of stars',
    visibility: 'approval',
    type: 'tech',
    tags: ['stars', 'telescopes', 'night walks'],
    description: 'Clear nights, cold noses. Say hello when you ask to join.',
    days: 90,
    members: { sam: [], milo: ['Moderator'] },
    plan: { ...template('friends'), accent: 'mint' },
    talks: {
      general: [
        [
          '4d 21:40',
          'greta: Saturn is up by ten. Bring gloves, leave the torches at home',
          'milo: I’ve brought a torch. I’ve put it away. Sorry, Saturn',
          ['sam: Was that a comet or a bus', { react: { '😂': 'greta milo' } }],
        ],
      ],
    },
  },
  {
    name: 'Third Row Choir',
    owner: 'lena',
    visibility: 'invite',
    type: 'music',
    days: 20,
    members: { aiko: [], rafa: [] },
    plan: { ...template('blank'), accent: 'rose' },
    talks: {
      general: [
        [
          '2d 19:00',
          'lena: We sing on Tuesdays. Nobody has to be good, everybody has to be loud',
          'rafa: I can be both, just not at the same time',
        ],
      ],
    },
    invites: true,
    link: 'THIRDROW',
  },
];

/**
 * Seeded in this order, with the festival after them. The street leads because Maya's pins are
 * taken from her first constellation. Those in elsewhere don't count her among their members;
 * "Third Row Choir" invites her instead, and its link code "THIRDROW" also stands in one of lena's
 * messages in tales, so the two must change together.
 */
export const skies = [street, guild, tide, ...elsewhere];
