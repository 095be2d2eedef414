import { plural } from '@/rules';

/** Who else greeted a newcomer: "You, Ana and 2 others waved". Nothing when only I did. */
export function waveSummary(userIds: readonly string[], meId: string, nameOf: (userId: string) => string) {
  const other = userIds.find((id) => id !== meId);
  if (other === undefined) return '';
  const shown = [...(userIds.includes(meId) ? ['You'] : []), nameOf(other)];
  const rest = userIds.length - shown.length;
  if (rest > 0) return `${shown.join(', ')} and ${plural(rest, 'other')} waved`;
  return `${shown.join(' and ')} waved`;
}
