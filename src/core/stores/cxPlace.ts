import type { CxPlace } from '../constellationRecords';
import { useSession } from '../session';
import { prefs } from '../storage';
import { useCx } from './constellations';

/** Where the night side was left, and by whom: another user on this phone starts afresh. */
type Remembered = CxPlace & { userId: string };

const PREFERENCE = 'cxLastPlace';

let remembered: Remembered | null = null;
let readFor: string | null = null;

const myId = () => useSession.getState().user?.id;

/** Opening a constellation's home keeps the nebula that was remembered for it. */
export function rememberCxPlace(constellationId: string, nebulaId: string | null): void {
  const userId = myId();
  if (!userId) return;
  const last = remembered?.userId === userId && remembered.constellationId === constellationId;
  if (last && (nebulaId === null || nebulaId === remembered?.nebulaId)) return;
  remembered = { userId, constellationId, nebulaId };
  prefs.set(PREFERENCE, remembered);
}

export async function loadCxPlace(): Promise<void> {
  const userId = myId();
  if (!userId || readFor === userId) return;
  readFor = userId;
  const saved = await prefs.get<Partial<Remembered> | null>(PREFERENCE, null);
  // A place visited meanwhile is newer than the saved one.
  if (remembered?.userId === userId || saved?.userId !== userId) return;
  const { constellationId, nebulaId } = saved;
  if (typeof constellationId !== 'string') return;
  remembered = { userId, constellationId, nebulaId: typeof nebulaId === 'string' ? nebulaId : null };
}

/** Only while I'm still in that constellation. */
export function lastCxPlace(): CxPlace | null {
  if (!remembered || remembered.userId !== myId()) return null;
  const { constellationId, nebulaId } = remembered;
  const isMine = useCx.getState().cards.some(({ id }) => id === constellationId);
  return isMine ? { constellationId, nebulaId } : null;
}

/** Whoever is in a constellation flies to the night side quickly. */
export const quickHop = (): boolean => useCx.getState().cards.length > 0;
