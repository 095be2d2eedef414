/*
 * Builds the one sentence-like label that stands for the whole card, in the order that it is seen.
 */
import type { ConstellationCard } from '@/core/constellationRecords';
import { plural } from '@/rules';
import { voiceLine } from '@/rules/nebulas';

/** What a screen reader says of a card. Mentions are news enough. */
export function cardLabel(card: ConstellationCard) {
  const { name, memberCount, onlineCount, role, mentionCount, unreadCount, voice } = card;
  // With 2 mentions and 7 unread, only the mentions are told. With neither, this is false.
  const news =
    mentionCount > 0
      ? `${plural(mentionCount, 'mention')} of you.`
      : unreadCount > 0 && `${unreadCount} new.`;
  // The filter drops absent news and voice, so no stray spaces are left.
  return [
    `${name}.`,
    `${plural(memberCount, 'member')}, ${onlineCount} online.`,
    `${role.owner ? "You're the Owner" : role.name}.`,
    news,
    voice && `${voiceLine(voice.people, voice.nebulaName, voice.total)}.`,
  ]
    .filter(Boolean)
    .join(' ');
}
