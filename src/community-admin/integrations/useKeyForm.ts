/*
 * Holds the fields of a new key, tells whether they can be sent, and sends them through `makeKey`.
 * A success puts the secret into state for the screen to show until `forget`.
 */
import { useState } from 'react';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { isSame } from '@/core/keepSame';
import { highestFirst, isGiven } from '@/core/roles';
import { cxSay } from '@/core/stores/constellations';
import type { ApiKeyLifetime, IntegrationScope } from '@/rules/integrations';
import { useBusy } from '@/ui/useBusy';
import { makeKey } from './makeKey';

type Fields = {
  name: string;
  roleId: string | null;
  scopes: IntegrationScope[];
  postNebulaIds: string[];
  readNebulaIds: string[];
  /** As they were typed. */
  addresses: string;
  lifetime: ApiKeyLifetime;
  password: string;
};

/**
 * Also what `isBegun` compares with. The password is left out there, so typing only that doesn't
 * count as begun.
 */
const EMPTY: Fields = {
  name: '',
  roleId: null,
  scopes: ['members:read'],
  postNebulaIds: [],
  readNebulaIds: [],
  addresses: '',
  lifetime: 'never',
  password: '',
};

/** The roles that I could give a bot, highest first. */
export const botRoles = ({ roles, me }: Pick<ConstellationDetail, 'roles' | 'me'>) =>
  roles
    .filter((role) => isGiven(role) && !role.selfAssign)
    .filter(({ position }) => me.owner || position < me.rank)
    .sort(highestFirst);

/** A key in the making. Neither its secret nor the password is held anywhere else. */
export function useKeyForm(cid: string) {
  const [now, setNow] = useState(EMPTY);
  const [secret, setSecret] = useState<string | null>(null);
  const { busy, run } = useBusy();
  // Once it is made, only its secret would be lost.
  const isBegun = secret === null && !isSame({ ...now, password: '' }, EMPTY);
  // The name is trimmed only for this check. The password isn't, as spaces may belong to it.
  const canMake = now.name.trim() !== '' && now.password !== '';
  // Merges into the latest state, so that edits in quick succession don't undo each other.
  const edit = (fields: Partial<Fields>) => setNow((held) => ({ ...held, ...fields }));

  async function make() {
    // The password field's submit key calls this too, past the disabled button.
    if (!canMake) return;
    const { addresses, password, ...key } = now;
    // `' a, b,'` splits into `['', 'a', 'b', '']`, and the filter leaves `['a', 'b']`.
    const allowedIps = addresses.split(/[\s,]+/).filter(Boolean);
    const result = await run(() => makeKey(cid, { ...key, allowedIps }, password));
    if (!result) return;
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    // Only after a success; a refused form stays complete for another try.
    edit({ password: '' });
    setSecret(result.data.secret);
  }

  return { now, isBegun, edit, make, canMake, busy, secret, forget: () => setSecret(null) };
}
