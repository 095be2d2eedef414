/*
 * Holds the conversations of the seeded world outside its constellations, and the notation in
 * which all its talks are written. A Tale is one chat, made of Talks; a Talk is a start time
 * followed by Lines; and a Line is a text, alone or with Extras for whatever words can't say.
 * Small builders turn usernames into ids and make polls, events and finished or running games. The
 * games are played through the real rules instead of being written by hand. The tales are built
 * once, when the module loads, while the times of their talks remain text to be read later.
 */
import type { EventLine, Message, Poll } from '@/core/records';
import { newTrivia, pickTrivia, revealTrivia, type StoredGame, TRIVIA_COUNT, type TriviaGame } from '@/rules';
import { constellationLink } from '@/rules/inviteLinks';
import { guessWord, newWordGuess, type WordGuessGame } from '@/rules/wordGuess';
import { TRIVIA } from '../chats/triviaQuestions';
import { idOf } from '../server/ids';
import { DAY, stamp } from '../server/time';
import type { Files } from './files';

/**
 * Whatever a line carries besides its text. Fields of a message, such as poll or event, are given
 * in their stored form, with ids for people. The shorthands below are easier to write: react takes
 * usernames separated by spaces, as in "maya kofi", and reply counts lines upwards, so 1 means the
 * line just before. All of it is optional and can be combined, as when a photo also has reactions.
 */
export type Extras = Partial<Message> &
  Files & {
    /** Emoji and the people who chose it. */
    react?: Record<string, string>;
    /** Answers the message so many lines above. */
    reply?: number;
    /** A game as it stands now. */
    match?: StoredGame;
    /**
     * Just the fact that the text was changed, with no time and no earlier wording, as on theo's
     * line about the bread.
     */
    edited?: boolean;
    /**
     * Concerns this one message, such as maya's plan for Sunday. The field of the same name in
     * Tale is about the whole chat.
     */
    pinned?: boolean;
  };

/** "name: what they say" */
export type Line = string | [line: string, extras: Extras];

/** When a talk began ("12d 18:30" or "25m", counted back from now), and its lines. */
export type Talk = [since: string, ...lines: Line[]];

/**
 * One chat with all that was said in it. Only the members and the talks are required. The rest
 * describes how the chat looks at the start, and leaving it out gives the plain case: no name,
 * nothing said to be unread, neither pinned nor muted.
 */
export type Tale = {
  /**
   * Usernames, not ids. They are the people in the chat as it stands now: rafa is listed in the
   * surprise group although a talk there tells how he was added later. Everybody who speaks in a
   * tale is listed in it. Maya isn't in all of them; the last two are between theo and others.
   */
  members: string[];
  /**
   * Given to the groups below, while the chats of two people go without one. It is the name as of
   * today, so it has to agree with the latest "renamed" event in the talks: the hikers' group was
   * created without the boot, and carries it here.
   */
  name?: string;
  /** How many of the last messages Maya hasn't read. */
  unread?: number;
  /**
   * The chat as a whole, used for theo's and for the hikers' group. It says nothing about its
   * messages.
   */
  pinned?: boolean;
  /**
   * Independent of unread: "Book nook" is muted and still has four unread messages.
   */
  muted?: boolean;
  /**
   * The group's picture, described in a few words such as "ridge at noon" rather than by a file
   * name like those in photos. The hikers' first talk has a "photo" event to go with it.
   */
  photo?: string;
  /** Two people with a few words for each other on every one of the last days. */
  daily?: { days: number; first: number };
  /**
   * Written from the oldest to the newest, as in all the tales below. The unread count reaches
   * back from the very end: the hikers have 5, which is precisely the last talk with its five
   * lines. A line added at the end therefore moves the point where Maya stopped reading, unless
   * the count grows with it.
   */
  talks: Talk[];
};

/**
 * Turns "maya kofi" into two ids, in that order. The names must be separated by exactly one space,
 * because a second space would yield an id for an empty name. An empty string doesn't give an
 * empty list either, but one such id, so callers check for it first.
 */
const ids = (names: string) => names.split(' ').map(idOf);
/**
 * Wraps an event so that it can stand as the second part of a line. The person who did it is the
 * speaker of that line and isn't repeated in the event, as in "maya: " with "created".
 */
const event = (event: EventLine): Extras => ({ event });
/**
 * Builds a poll from its answers and the usernames that chose each, keeping the order in which the
 * answers are written. An answer without names gets no votes; the check is needed because ids
 * would make one out of an empty string. More is spread last, so it overrides the defaults of a
 * single choice and an open poll. The cake poll passes multi: true, which fits its votes: maya
 * stands behind both "Cherries" and "A tiny cello".
 */
const poll = (
  question: string,
  answers: Record<string, string>,
  more: Partial<Poll> = {},
): { poll: Poll } => ({
  poll: {
    question,
    options: Object.entries(answers).map(([text, names]) => ({ text, votes: names ? ids(names) : [] })),
    multi: false,
    closedAt: null,
    ...more,
  },
});

/**
 * Whole days back from the moment it is called, at the same time of day, unlike a talk's "12d
 * 18:30", which names the hour. As the tales call it while the module loads, the result is fixed
 * from then on. The band's poll opens in a talk of 19 days ago and closes with daysAgo(18), so it
 * is already over.
 */
const daysAgo = (days: number) => stamp(Date.now() - days * DAY);

/**
 * Replays a word game from its guesses and returns where it ended. Going through guessWord means
 * that the stored game is one the rules could have produced, marks and turns included, and that it
 * follows along if the rules change. For kofi and maya, four guesses run from "CRANE" to "LIGHT",
 * and the last equals the secret.
 */
const guessed = (secret: string, guesses: [name: string, word: string][]): StoredGame => {
  // Starts from a new game and hands each result to the next guess, so the order of the list is
  // the order of play. With no guesses the game stays as new.
  const end = guesses.reduce<WordGuessGame>((game, [name, word]) => {
    // The secret is passed in anew with every guess, and the player is given by id.
    const next = guessWord(game, idOf(name), word, secret);
    // A string is the rules' way of saying no, in place of a new game. The guess is then skipped
    // and play goes on from the game before it. Nothing reports this, so a guess that seems to be
    // missing from the seeded game was probably refused here.
    return typeof next === 'string' ? game : next;
  }, newWordGuess());
  // The secret is laid over the finished game because the stored form needs it, for instance to
  // judge later guesses.
  return { ...end, secret };
};

/** A round of trivia at its second question. */
function quizzed(host: string, picks: [name: string, choice: number][]): StoredGame {
  // Takes the questions from the front of the list without shuffling, so the seeded round has the
  // same ones at each start as long as that list keeps its order. The host is turned into an id
  // here, as the players are below.
  const start = newTrivia(idOf(host), TRIVIA.slice(0, TRIVIA_COUNT));
  // As in guessed, every pick works on the game left by the one before. For the band these are
  // kofi with choice 0, then theo and maya with choice 1.
  const answered = picks.reduce<TriviaGame>((game, [name, choice]) => {
    // The fixed 0 is the position of the first question: all the picks belong to that one, and
    // none can be given here for a later question.
    const next = pickTrivia(game, idOf(name), 0, choice);
    // A refused pick comes back as a string and is dropped, leaving the game as it was for the
    // next player.
    return typeof next === 'string' ? game : next;
  }, start);
  // Has to follow the picks, so that they are all made while the answer is still hidden.
  return revealTrivia(answered);
}

/** Small talk for ordinary days: what one says, and what the other answers. */
export const SMALL_TALK: [string, string][] = [
  ['Morning! Did you sleep?', 'Like a log. A log that wakes up at five.'],
  ['The bakery had the cinnamon ones again', 'And you’re telling me now, when it’s closed?'],
  ['Rain or no rain today?', 'I looked out of the window for you. Rain.'],
  ['I finished the puzzle', 'The one with all the sky?? 👏'],
  ['What’s that song with the whistling', 'You’ll have to be more specific than “with the whistling”'],
  ['Tea break?', 'Two minutes!'],
  ['My plant has a new leaf 🌱', 'Congratulations to the whole family'],
  ['I saw a dog in a raincoat today', 'Best news this week'],
  ['Do you have a ladder?', 'I have a chair and confidence'],
  ['Tram’s late again', 'Walk! It’s lovely out'],
  ['How was the dentist?', 'She says hello to my other teeth'],
  ['I made too much soup', 'There’s no such thing. I’m on my way'],
  ['Look up, the moon’s huge', 'Ohh. Thank you 🌙'],
  ['Can I borrow your drill on Friday?', 'If it comes back with its battery this time'],
  ['Made it home!', 'Good. Night night'],
  ['Your scarf is still here', 'I know. It likes you'],
];

/**
 * The chats themselves, tied together by details that must be changed in step. The surprise is
 * planned in a group without lena, so she must stay out of its members. Her own chat links to the
 * choir by its code "THIRDROW", which skies defines. The game between sam and maya is written by
 * hand and not replayed, so its fields have to agree by themselves: sam plays X and has two marks,
 * maya plays O and has one, hence the turn is "O" and sam can say "Your move".
 */
export const tales: Tale[] = [
  {
    members: ['maya', 'theo'],
    unread: 2,
    pinned: true,
    daily: { days: 24, first: 0 },
    talks: [
      [
        '9d 18:12',
        'theo: Okay, important question',
        'theo: If I take the bike apart on the kitchen table, how long until you’d notice?',
        ['maya: I noticed while you were typing', { react: { '😂': 'theo' } }],
        ['theo: It’s an art installation', { reply: 1 }],
        'maya: It’s dripping',
        ['theo: ', { deleted: true }],
        'maya: What did that say?',
        'theo: That I have one screw left over',
      ],
      [
        '6d 20:05',
        [
          'theo: Look what came out of the oven!!',
          { photos: ['IMG_0417.jpg'], react: { '😍': 'maya', '🔥': 'maya' } },
        ],
        'maya: That’s a sunset',
        ['theo: I sent the wrong picture. The bread looks almost as good though', { edited: true }],
        'maya: I’d like to meet this bread',
      ],
      [
        '4d 17:40',
        'maya: How do I find out which of my files are eating the disk? You showed me once',
        [
          'theo: Biggest first:\n```\ndu -ah ~ | sort -rh | head -20\n```\nIt’s going to be the 400 pictures of the cat.',
          { react: { '👍': 'maya' } },
        ],
        'maya: It was the 400 pictures of the cat.',
      ],
      [
        '2d 19:30',
        ['theo: ', { voice: 7 }],
        'maya: Is that… the new song?',
        'theo: It’s the new hum. The song needs words. Words need @maya',
        [
          'maya: Fine. Something about a lighthouse that’s afraid of the dark. The sea keeps it company, and every night it decides to shine anyway, just in case somebody out there is more afraid than it is. Second verse is the gulls being rude about it.',
          { react: { '❤️': 'theo' } },
        ],
        'theo: I’ll pretend I’m not crying at a lighthouse',
      ],
      [
        '38m',
        'maya: Are we still leaving for the hike at eight on Sunday?',
        'theo: Eight is a strong word',
        ['maya: Theo.', { react: { '😂': 'theo' } }],
        'theo: Eight! Eight it is. I’ll bring the good thermos',
        'theo: Also, do you still have my rain jacket? Asking for a friend who is me',
      ],
    ],
  },
  {
    members: ['maya', 'theo', 'priya', 'kofi', 'lena', 'jonas'],
    name: 'Sunday hikes 🥾',
    unread: 5,
    pinned: true,
    photo: 'ridge at noon',
    talks: [
      [
        '32d 12:00',
        ['maya: ', event({ type: 'created', name: 'Sunday hikes' })],
        'maya: Welcome! One rule: whoever complains about the hill carries the snacks',
        'jonas: I’ll carry the snacks. I know myself',
        ['theo: ', event({ type: 'renamed', name: 'Sunday hikes 🥾' })],
        ['maya: ', event({ type: 'photo', removed: false })],
      ],
      [
        '25d 16:20',
        [
          'kofi: Eleven kilometres!',
          {
            photos: ['valley.jpg', 'lake.jpg', 'summit.jpg'],
            react: { '❤️': 'maya priya lena', '🏔️': 'theo' },
          },
        ],
        'priya: My legs would like to file a complaint',
        ['lena: Mine have already left the group', { react: { '😂': 'maya kofi jonas priya' } }],
        'jonas: Who ate the last almond thing',
        'theo: It was like that when I got here',
      ],
      [
        '18d 19:02',
        'priya: This one goes past a waterfall https://trails.example/fern-gorge',
        'maya: A BENCH. Sold.',
        [
          'kofi: ',
          { ...poll('Which Sunday?', { 'This one': 'maya kofi', 'The next one': 'priya lena theo jonas' }) },
        ],
        'lena: The next one, I have a concert!',
      ],
      [
        '11d 15:45',
        ['theo: ', { photos: ['IMG_0420.jpg'], react: { '😮': 'maya lena' } }],
        'theo: For the record, I did not fall in',
        ['jonas: For the record, he did', { reply: 1, react: { '😂': 'maya priya kofi lena' } }],
        'priya: I have a video and reasonable prices',
        ['priya: ', { film: 'no comment.webm', react: { '😂': 'maya kofi lena jonas' } }],
      ],
      [
        '3d 18:30',
        [
          'maya: Plan for Sunday:\n• 8:00 at the station, under the clock\n• Train at 8:14 to Hollow Bridge\n• Up along the stream, lunch at the hut\n• Back by five, tired and smug',
          { pinned: true, react: { '👍': 'theo priya kofi jonas lena' } },
        ],
        'kofi: Do we need tickets for the hut?',
        ['maya: No, just cash for soup', { reply: 1 }],
        'lena: I’m in. I’ll bring the small cello\nJoking. Mostly',
      ],
      [
        '1h',
        'jonas: Forecast says sun until two, then “interesting”',
        'priya: Define interesting',
        ['jonas: Bring a jacket and a good attitude', { reply: 1 }],
        'kofi: @maya can you take the first aid kit? Mine is all plasters with dinosaurs',
        'lena: Dinosaur plasters are the best plasters',
      ],
    ],
  },
  {
    members: ['maya', 'priya'],
    daily: { days: 9, first: 7 },
    talks: [
      [
        '12d 17:15',
        'priya: The book you ordered is here! It’s enormous. Bring a friend',
        'maya: The atlas?!',
        [
          'priya: It has its own chair now. Also, the sky behind the shop, this minute',
          { photos: ['dusk.jpg'], react: { '😍': 'maya' } },
        ],
      ],
      [
        '5d 13:05',
        'maya: Halfway through. There’s a whole page of islands that turned out to be clouds',
        'priya: That’s my favourite page',
        [
          'priya: Somebody sailed there, found nothing, and wrote “pleasant” in the log',
          { react: { '❤️': 'maya' } },
        ],
      ],
      [
        '5h',
        'maya: Do you need a hand with the window on Thursday?',
        'priya: Yes please! I pay in lemon cake',
        'maya: Deal 🍋',
      ],
    ],
  },
  {
    members: ['maya', 'lena'],
    unread: 1,
    talks: [
      [
        '15d 21:10',
        'lena: Two seats in the third row are yours, if you promise not to cough in the slow part',
        'maya: I’ll bring Theo and a bag of lozenges',
      ],
      [
        '14d 20:30',
        ['maya: You were WONDERFUL', { react: { '❤️': 'lena' } }],
        'maya: Theo clapped in the wrong place, but with so much heart',
        'lena: I heard! It was the best part',
        `lena: We’ve started a choir, too. Nobody has to be good: ${constellationLink('THIRDROW')}`,
      ],
      ['8h', 'maya: Happy birthday!! 🎂🎻', 'maya: Are you free tonight, entirely by chance?'],
      ['50m', 'lena: Thank you 💛 I am free, and I suspect nothing at all'],
    ],
  },
  {
    members: ['maya', 'theo', 'aiko', 'sam', 'rafa'],
    name: 'Lena’s surprise 🤫',
    unread: 3,
    talks: [
      [
        '8d 19:00',
        ['aiko: ', event({ type: 'created', name: 'Lena’s surprise 🤫' })],
        'aiko: Nobody. Says. Anything.',
        'sam: I’m a vault',
        ['aiko: ', event({ type: 'added', userIds: ids('rafa') })],
        'rafa: Sam told me about this group before I was in it',
        ['sam: A vault with a window', { react: { '😂': 'maya aiko rafa theo' } }],
      ],
      [
        '7d 12:40',
        ['theo: I’ll bake. Chocolate, three floors, maybe a balcony', { react: { '🎂': 'maya aiko sam' } }],
        'maya: I’ll draw the invitation',
        [
          'aiko: ',
          poll(
            'What goes on top of it?',
            { Cherries: 'maya sam', 'A tiny cello': 'aiko maya theo sam', Sparklers: 'sam rafa' },
            { multi: true },
          ),
        ],
        ['aiko: ', { deleted: true, lantern: true }],
        'maya: Now I have to remember the present all by myself',
      ],
      [
        '2d 20:20',
        ['maya: ', { file: ['invitation.pdf', 184_320] }],
        ['aiko: The tiny cello on the cake!!', { react: { '❤️': 'maya' } }],
        ['sam: ', event({ type: 'call', video: false, status: 'ended', durationSec: 1260 })],
      ],
      [
        '25m',
        'aiko: She’s suspicious. She said “I suspect nothing at all”',
        ['theo: That’s exactly what somebody who suspects something would say', { reply: 1 }],
        ['sam: Balloons are in the bathtub. Don’t ask', { lantern: true }],
      ],
    ],
  },
  {
    members: ['maya', 'kofi'],
    talks: [
      [
        '20d 22:15',
        'kofi: One more round of Paper Lanterns?',
        'maya: You said that an hour ago',
        'kofi: And I was right then too',
      ],
      [
        '10d 21:40',
        ['kofi: ', event({ type: 'call', video: true, status: 'ended', durationSec: 2712 })],
        'maya: I can’t believe we lost to the penguins',
        'kofi: We didn’t lose. They won. It’s different',
      ],
      [
        '5d 20:10',
        [
          'maya: ',
          {
            match: guessed('LIGHT', [
              ['kofi', 'CRANE'],
              ['maya', 'HOTEL'],
              ['kofi', 'TIGHT'],
              ['maya', 'LIGHT'],
            ]),
          },
        ],
        'kofi: I loosened it for you',
      ],
      [
        '1d 19:25',
        ['kofi: ', event({ type: 'call', video: false, status: 'missed', durationSec: null })],
        'maya: Sorry, I was up a ladder! Tomorrow?',
        ['kofi: Tomorrow! Stay off ladders', { react: { '👍': 'maya' } }],
      ],
    ],
  },
  {
    members: ['maya', 'ines'],
    talks: [
      [
        '17d 11:00',
        ['ines: Greetings from the boat 🌊', { photos: ['deck.jpg'], react: { '😍': 'maya' } }],
        'ines: We counted 214 jellyfish. I named all of them Steve',
        'maya: Even the small ones?',
        'ines: Stevie',
      ],
      [
        '3d 16:30',
        [
          'ines: Did you know an octopus can taste with its arms? Imagine shaking hands',
          { react: { '😮': 'maya' } },
        ],
        'maya: I’d taste of pencils',
        'ines: Back on the 14th, save me a Sunday!',
      ],
    ],
  },
  {
    members: ['maya', 'aiko', 'priya', 'nora'],
    name: 'Book nook',
    muted: true,
    unread: 4,
    talks: [
      [
        '28d 18:00',
        ['priya: ', event({ type: 'created', name: 'Book nook' })],
        'priya: This month: “The Clockmaker’s Garden”. Nobody reads the last page first. Nora.',
        ['nora: I only check that everybody is all right', { react: { '❤️': 'aiko maya priya' } }],
      ],
      [
        '13d 20:10',
        'aiko: Chapter nine. I have feelings',
        'maya: No spoilers!! I’m on a train and on chapter seven',
        'aiko: ||The gardener knew the whole time||',
        ['maya: AIKO', { react: { '😂': 'priya nora' } }],
      ],
      [
        '7h',
        'nora: I have finished it. I shall say nothing',
        'nora: But I have baked a cake for the gardener',
        [
          'priya: Thursday at seven, in the shop. Bring a chair if you like your chair',
          { react: { '👍': 'aiko' } },
        ],
        'aiko: I like my chair',
      ],
    ],
  },
  {
    members: ['maya', 'nora'],
    talks: [
      [
        '22d 09:30',
        'nora: Hello Maya this is your aunt',
        'maya: Hi Nora! I can see it’s you, it says so at the top 😊',
        'nora: How clever',
        'nora: How do I make the small yellow face',
        ['maya: There’s a smiley next to the text box', { reply: 1 }],
        ['nora: 🚜', { react: { '😂': 'maya' } }],
      ],
      [
        '2d 10:05',
        'nora: The tomatoes are ready. Come before the birds do',
        'maya: Saturday! I’ll bring jars',
        'nora: 🍅🍅🍅',
      ],
    ],
  },
  {
    members: ['maya', 'sam'],
    talks: [
      [
        '6d 23:10',
        'sam: Explain tides to me as if I were a duck',
        'maya: The moon pulls the bath to one side. Then to the other. You float',
        'sam: I understand everything now',
        [
          'sam: ',
          {
            gif: { id: 'quivel9moving', title: '🦆 Duck', width: 400, height: 300 },
            react: { '🦆': 'maya' },
          },
        ],
      ],
      ['1d 08:15', 'maya: Good luck today!! You know this stuff', ['sam: 💛', { react: { '❤️': 'maya' } }]],
      [
        '1d 18:50',
        'sam: I passed!! I think. I wrote a lot and some of it was about tides',
        [
          'sam: ',
          {
            match: {
              kind: 'tictactoe',
              x: idOf('sam'),
              o: idOf('maya'),
              board: ['X', '', 'O', '', 'X', '', '', '', ''],
              turn: 'O',
              winner: null,
              line: null,
            },
          },
        ],
        'sam: One game to celebrate. Your move, no hurry',
      ],
    ],
  },
  {
    members: ['maya', 'theo', 'kofi'],
    name: 'Band without a name',
    talks: [
      [
        '19d 20:00',
        ['theo: ', event({ type: 'created' })],
        'theo: We need a name',
        'kofi: The Damp Socks',
        'maya: Lighthouse Keepers’ Union',
        [
          'theo: ',
          poll(
            'Who are we?',
            { 'The Damp Socks': 'kofi', 'Lighthouse Keepers’ Union': 'maya', 'Still nobody': 'theo' },
            { closedAt: daysAgo(18) },
          ),
        ],
        ['theo: ', event({ type: 'renamed', name: 'Band without a name' })],
      ],
      [
        '16d 21:15',
        ['kofi: ', { voice: 11, react: { '🔥': 'theo maya' } }],
        'theo: The bass line!!',
        ['kofi: ', event({ type: 'watch', title: 'How to play the musical saw' })],
        ['maya: We are not buying a saw', { react: { '😢': 'kofi' } }],
      ],
      [
        '11d 20:30',
        'kofi: My amp is warming up. Who’s the cleverest of us meanwhile?',
        [
          'kofi: ',
          {
            match: quizzed('kofi', [
              ['kofi', 0],
              ['theo', 1],
              ['maya', 1],
            ]),
          },
        ],
      ],
      [
        '4d 21:00',
        'theo: Practice on Wednesday? My neighbours are away',
        ['maya: In!', { reply: 1 }],
        'kofi: In. Bringing earplugs for the cat',
      ],
    ],
  },
  {
    members: ['maya', 'aiko'],
    talks: [
      [
        '9d 12:50',
        'aiko: I found your sketchbook under my sofa. The dragon on page 4 is excellent',
        'maya: That’s my boss',
        ['aiko: It’s a very good likeness', { react: { '😂': 'maya' } }],
        ['aiko: ', { stuck: '🐉', react: { '🔥': 'maya' } }],
      ],
      [
        '2d 13:15',
        [
          'maya: Did you know an octopus can taste with its arms? Imagine shaking hands',
          { forwarded: { name: 'Inês Duarte', at: daysAgo(3) } },
        ],
        'aiko: I’m never giving one a high five again',
      ],
    ],
  },
  {
    members: ['maya', 'jonas'],
    talks: [
      [
        '21d 18:45',
        'jonas: Are you using the tent this weekend?',
        'maya: All yours. One pole is a broomstick, don’t be alarmed',
        'jonas: I’m a little alarmed',
      ],
      [
        '20d 21:30',
        'jonas: Camping without mosquitoes tonight: cfx.re/join/prairie',
        'maya: Saddle me a horse',
      ],
      ['19d 11:20', ['jonas: The broomstick held!', { photos: ['campsite.jpg'], react: { '👍': 'maya' } }]],
    ],
  },
  {
    members: ['maya', 'rafa'],
    talks: [
      [
        '27d 14:00',
        'rafa: I’m moving to the coast! Come and see the sea',
        [
          'rafa: The view, window by window',
          {
            photos: ['kitchen.jpg', 'stairs.jpg', 'bedroom.jpg', 'bath.jpg', 'roof.jpg'],
            react: { '😍': 'maya' },
          },
        ],
        'maya: Does it have a guest room?',
        'rafa: It has a sofa and a lot of weather',
      ],
    ],
  },
  {
    members: ['maya', 'pip'],
    talks: [
      [
        '1d 15:10',
        'pip: maya can you help with my map for school',
        'maya: Always! What’s on it?',
        'pip: a volcano and a library',
      ],
    ],
  },
  {
    members: ['theo', 'kofi'],
    talks: [['2d 18:00', 'kofi: Did you find the amp cable?', 'theo: In the bread bin. Don’t ask']],
  },
  {
    members: ['theo', 'lena'],
    talks: [['14d 22:00', 'lena: You clapped between the movements!', 'theo: I’d do it again']],
  },
];
