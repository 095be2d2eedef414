import { create } from 'zustand';
import { cx } from '@/core/api';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { firstNameOf } from '@/core/format';
import { sameSession } from '@/core/late';
import { memberOf } from '@/core/roles';
import { onSignOut } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { onRemovedFrom } from '@/core/stores/leaving';
import { takeDetail } from '@/core/stores/runDetail';

/** The constellations whose welcome was finished or closed, until I leave, the app ends or somebody else signs in. */
const useWelcomed = create<Record<string, true>>()(() => ({}));

onSignOut(() => useWelcomed.setState({}, true));
onRemovedFrom((cid) => useWelcomed.setState(({ [cid]: _, ...others }) => others, true));

export const dismissWelcome = (cid: string) => useWelcomed.setState({ [cid]: true });

type Welcoming = Pick<ConstellationDetail, 'welcomedAt' | 'welcome' | 'me'>;

/** I have come in and wasn't greeted yet. Its questions wait until I was. */
export const needsWelcome = ({ welcomedAt, welcome, me }: Welcoming) =>
  welcomedAt === null && welcome?.screen !== false && !me.owner;

export const useShowsWelcome = (c: ConstellationDetail | undefined, meId: string | undefined) => {
  const wasClosed = useWelcomed((s) => c !== undefined && c.id in s);
  return !!c && !wasClosed && needsWelcome(c) && c.members.some(({ user }) => user.id === meId);
};

/** Where questions are asked, their answers give the roles. */
export const rolesToPick = ({
  onboarding,
  roles,
}: Pick<ConstellationDetail, 'onboarding' | 'roles'>): Role[] =>
  onboarding?.enabled ? [] : roles.filter(({ selfAssign }) => selfAssign);

type WelcomeStep = 'about' | 'rules' | 'roles';

export const stepsOf = (c: Pick<ConstellationDetail, 'rules' | 'onboarding' | 'roles'>): WelcomeStep[] => [
  'about',
  ...(c.rules?.length ? (['rules'] as const) : []),
  ...(rolesToPick(c).length > 0 ? (['roles'] as const) : []),
];

export function nameIn(c: Pick<ConstellationDetail, 'members'>, userId: string) {
  const user = memberOf(c, userId)?.user;
  return user && firstNameOf(user);
}

/** Names of the nebulas that some roles open, each once. */
export const opensWith = (unlocks: ConstellationDetail['unlocks'], picks: string[]) => [
  ...new Set(picks.flatMap((id) => unlocks[id] ?? [])),
];

/** Null once I am welcomed, else why not. */
export async function finishWelcome(cid: string, agreed: boolean, picks: string[]): Promise<string | null> {
  const current = sameSession();
  const { details } = useCx.getState();
  const result = await cx.welcomeDone(cid, agreed, picks);
  if (!result.ok) return result.message;
  if (!current()) return null;
  haptic.success();
  dismissWelcome(cid);
  takeDetail(result.data.constellation, details);
  return null;
}
