import { plural } from '@/rules';
import { Text } from '../controls';
import { N } from './palette';

type Props = { members: number; online: number; extra?: string; size?: number };

export function MemberLine({ members, online, extra, size = 13 }: Props) {
  return (
    <Text size={size} numberOfLines={1} style={{ color: N.ink2 }}>
      {plural(members, 'member')} ·{' '}
      <Text size={size} style={{ color: N.greenText }}>{`${online} online`}</Text>
      {extra ? ` · ${extra}` : ''}
    </Text>
  );
}
