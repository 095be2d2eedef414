/*
 * Builds one seeded constellation on a newly started service and signs in seven people, to be
 * asked through as each of them. The service ends after each test, by the hook in visitors, so
 * every test needs its own call.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { call, type SignedIn, signIn, start } from './visitors';

export const WHO = ['greta', 'milo', 'theo', 'maya'] as const;

/** Greta owns it, Milo is an Admin, Theo a Moderator, Maya and Jonas are members. */
export async function garden() {
  await start();
  const seed = {
    name: 'Quiet Garden',
    owner: 'greta',
    template: 'gaming',
    visibility: 'public',
    members: { milo: ['Admin'], theo: ['Moderator'], maya: [], jonas: [], kofi: ['Moderator'] },
  };
  const [id] = (await call('POST', '/_controls/seed', { constellations: [seed] })).json.constellations;
  // Kofi is a second Moderator; Ezra is signed in but not among the seeded members.
  const people = {} as Record<(typeof WHO)[number] | 'jonas' | 'kofi' | 'ezra', SignedIn>;
  for (const name of [...WHO, 'jonas', 'kofi', 'ezra'] as const) people[name] = await signIn(name);
  const detail = async (who: SignedIn): Promise<ConstellationDetail> =>
    (await who.ask('GET', `/constellations/${id}`)).json.constellation;
  return { home: `/constellations/${id}`, people, detail };
}
