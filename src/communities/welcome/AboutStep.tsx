/*
 * Shows how many belong to a constellation and are online, who made it, and its description or a
 * hint where to say hi.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { onlineMembers } from '@/core/roles';
import { plural } from '@/rules';
import { Text } from '@/ui/controls';
import { nameIn } from './welcome';

export function AboutStep({ c }: { c: ConstellationDetail }) {
  // Undefined when the owner isn't among the members; "made by" is then left out.
  const owner = nameIn(c, c.ownerId);
  // The hint names the first text nebula that isn't read-only, or "general" if there is none.
  const open = c.nebulas.find(({ kind, readOnly }) => kind === 'text' && !readOnly);
  return (
    <>
      <Text size={14} tone="ink2">
        {plural(c.members.length, 'member')} ·{' '}
        <Text size={14} tone="online">{`${onlineMembers(c).length} online now`}</Text>
        {owner !== undefined && ` · made by ${owner}`}
      </Text>
      <Text size={15} style={{ lineHeight: 22 }}>
        {c.description || `Say hi in #${open?.name ?? 'general'} once you're in!`}
      </Text>
    </>
  );
}
