/*
 * Describes one constellation as plain data, with its crowd and its number of nebulas taken from
 * the limits in the rules. The town categories take up whatever the fixed nebulas and the stalls
 * leave, so the total follows NEBULAS_MAX.
 */
import { CONSTELLATION_MEMBERS_MAX, NEBULAS_MAX } from '@/rules/constellations';
import type { Sky } from './skies';

/**
 * Used both to make the stalls and to hold back room for them among the towns, so changing it
 * leaves the total as it is.
 */
const STALLS = 4;
const TOWNS =
  'aberdoon bellhaven cobble-bay dunmere eastlight fennbridge gullwick harrowby inchmouth juniper-hill kelpstead lowmoor marram nettlefold oldquay pebblecote quayside ravensea saltmarsh thornby underhill valewater westering yarrow zennor ashgrove birchwick coalport driftwood elmstead foxholt greywater hollybank ivybridge kingfisher larkfield millrace northlight otterburn'.split(
    ' ',
  );

/**
 * The end is exclusive, so towns(0, 20) and towns(20, …) meet without a gap or a repeat. The list
 * has 39 names, which with 2 nebulas for everybody and 4 stalls fills a limit of 45; past its end,
 * slice just returns fewer.
 */
const towns = (from: number, to: number) =>
  TOWNS.slice(from, to).map((name) => ({
    name,
    kind: 'text' as const,
    topic: 'Who carries what, and who needs a lift',
  }));

/** As large as a constellation can be: every list has to bear it. */
export const festival: Sky = {
  name: 'Festival of Small Lights',
  owner: 'greta',
  visibility: 'invite',
  type: 'friends',
  description: 'One evening, forty towns, every lantern that can be carried.',
  days: 300,
  icon: 'moon over roofs',
  members: { maya: [], milo: ['Admin'], ines: ['Moderator'], kofi: ['Steward'], theo: [] },
  crowd: CONSTELLATION_MEMBERS_MAX,
  crowdTalksIn: 'Stall 1',
  plan: {
    accent: 'ember',
    roles: [{ name: 'Steward', color: 'red', selfAssign: false }],
    rules: ['Candles in glass, glass in both hands.'],
    categories: [
      {
        name: 'Everybody',
        nebulas: [
          { name: 'route', kind: 'text', topic: 'Where we walk this year', readOnly: true },
          { name: 'campfire', kind: 'text' },
        ],
      },
      { name: 'Towns by the sea', nebulas: towns(0, 20) },
      { name: 'Towns inland', nebulas: towns(20, NEBULAS_MAX - 2 - STALLS) },
      {
        name: 'Stalls',
        nebulas: Array.from({ length: STALLS }, (_, at) => ({
          name: `Stall ${at + 1}`,
          kind: 'voice' as const,
        })),
      },
    ],
  },
  talks: {
    campfire: [
      ['20d 20:15', 'greta: Forty-one towns have signed up. I have run out of map', 'milo: I have string'],
      ['9d 19:40', 'kofi: Can a lantern be a boat', 'ines: Can a boat be carried', 'kofi: By enough people'],
    ],
  },
};
