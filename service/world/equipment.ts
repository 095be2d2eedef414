import type { LiveAlert } from '@/core/constellationRecords';
import type { IntegrationScope } from '@/rules/integrations';
import type { Constellation } from '../constellations/state';
import { idOf } from '../server/ids';
import { HOUR, stamp } from '../server/time';

type Equipment = {
  /** What they may do, and when they last did, by their names. */
  bots: Record<string, { username: string; hoursAgo: number; scopes: IntegrationScope[] }>;
  /** Those that are set up, and whether they are on. */
  tools: Record<string, boolean>;
  /** Channels, each with the nebula that hears of them. */
  follows: [site: LiveAlert['site'], channelName: string, nebula: string][];
  /** Where members' own streams are told of. */
  streamsIn?: string;
};

const EQUIPMENT: Record<string, Equipment> = {
  'Lantern Street': {
    // Its bot was shown out for ringing at night.
    bots: { Doorbell: { username: 'doorbell', hoursAgo: 30 * 24, scopes: ['messages:write'] } },
    tools: { welcome: true, logging: false },
    follows: [
      ['youtube', 'Slugs and Other Guests', 'garden'],
      ['twitch', 'number_twelve_plays', 'over-the-fence'],
    ],
    streamsIn: 'over-the-fence',
  },
  'Paper Lanterns Guild': {
    bots: {
      Harbourmaster: {
        username: 'harbourmaster',
        hoursAgo: 2,
        scopes: ['members:read', 'messages:write', 'commands'],
      },
    },
    tools: { logging: true, giveaways: true },
    follows: [
      ['youtube', 'Slow Boats', 'landing'],
      ['twitch', 'theo_floats', 'landing'],
    ],
  },
};

/** What runs by itself in some constellations of the seeded world. */
export function equip(cx: Constellation) {
  const equipment = EQUIPMENT[cx.name];
  if (!equipment) return;
  const nebulaId = (name: string) => cx.nebulas.find((nebula) => nebula.name === name)?.id ?? '';
  const { bots, tools, follows, streamsIn } = equipment;
  cx.keys = Object.entries(bots).map(([name, { username, hoursAgo, scopes }]) => ({
    id: idOf(`${cx.id}: key of ${name}`),
    name,
    prefix: `qvl_${cx.id.slice(0, 4)}`,
    lastUsedAt: stamp(Date.now() - hoursAgo * HOUR),
    scopes,
    botId: idOf(username),
  }));
  cx.tools = new Map(
    Object.entries(tools).map(([id, enabled]) => [id, { enabled, settings: { nebula: cx.nebulas[0]?.id } }]),
  );
  cx.follows = {
    alerts: follows.map(([site, channelName, nebula]) => ({
      id: idOf(`${cx.id}: ${channelName}`),
      site,
      channelName,
      nebulaId: nebulaId(nebula),
    })),
    members: streamsIn ? { nebulaId: nebulaId(streamsIn) } : null,
  };
}
