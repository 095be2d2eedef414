import type { ConstellationDetail } from '@/core/constellationRecords';
import { firstName } from '@/core/format';
import { plural } from '@/rules';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { StepTitle } from './StepTitle';

export function AboutStep({ c, meId }: { c: ConstellationDetail; meId: string }) {
  const nameOf = (id: string) => {
    const user = c.members.find((member) => member.user.id === id)?.user;
    return user && firstName(user.displayName, user.username);
  };
  const online = c.members.filter(({ status }) => status !== 'offline').length;
  const owner = nameOf(c.ownerId);
  const open = c.nebulas.find(({ kind, readOnly }) => kind === 'text' && !readOnly);
  return (
    <>
      <StepTitle text={`Welcome to ${c.name}, ${nameOf(meId)}!`} />
      <Text size={14} style={{ color: N.ink2 }}>
        {plural(c.members.length, 'member')} ·{' '}
        <Text size={14} style={{ color: N.greenText }}>{`${online} online now`}</Text>
        {owner !== undefined && ` · made by ${owner}`}
      </Text>
      <Text size={15} style={{ color: N.ink, lineHeight: 22 }}>
        {c.description || `Say hi in #${open?.name ?? 'general'} once you're in!`}
      </Text>
    </>
  );
}
