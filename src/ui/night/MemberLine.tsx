/*
 * Writes member and online counts on one line, cut off if too long; an empty `extra` adds no
 * separator.
 */
import { plural } from '@/rules';
import { Text } from '../controls';

type Props = { members: number; online: number; extra?: string; size?: number };

export function MemberLine({ members, online, extra, size = 13 }: Props) {
  return (
    <Text size={size} numberOfLines={1} tone="ink2">
      {plural(members, 'member')} · <Text size={size} tone="online">{`${online} online`}</Text>
      {extra ? ` · ${extra}` : ''}
    </Text>
  );
}
