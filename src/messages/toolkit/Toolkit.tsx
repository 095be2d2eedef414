/*
 * Shows sample messages of every kind on one screen, with a chat around them that exists only
 * here. The messages are held in state so that reactions can change them; other actions do
 * nothing. They pass through `displayRows` together with the sample outbox, and each resulting row
 * is drawn as a `MessageRow`.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import type { Message } from '@/core/records';
import { rememberPeople } from '@/core/stores/people';
import { useTheme } from '@/ui/theme';
import { useAskedLook } from '@/ui/toolkit/useAskedLook';
import { displayRows } from '../displayRows';
import { MessageRow } from '../MessageRow';
import { type Surroundings, SurroundingsContext } from '../surroundings';
import { direct, group, me, outbox, people } from './messages';

const nothing = () => {};

/** Every kind of message in a group, or in a direct chat with `?kind=dm`. */
export function Toolkit() {
  const { kind } = useLocalSearchParams<{ kind?: string }>();
  useAskedLook();
  const { c } = useTheme();
  useEffect(() => rememberPeople(Object.values(people)), []);
  const [messages, setMessages] = useState(kind === 'dm' ? direct : group);

  // Replaces all reactions of the message with this one of mine, instead of adding to them.
  const react = (message: Message, emoji: string) =>
    setMessages((held) =>
      held.map((other) =>
        other.id === message.id ? { ...other, reactions: [{ emoji, userIds: [me] }] } : other,
      ),
    );
  const isGroup = kind !== 'dm';
  const chat = { kind: isGroup ? 'group' : 'dm', partnerReadAt: null } as const;
  // Kept in state so that it stays the same object; a new one at each render would draw every
  // message again. `react` from the first render keeps working, since it updates from the held
  // messages.
  const [surroundings] = useState<Surroundings>(() => ({
    meId: me,
    isGroup,
    members: Object.values(people),
    canAct: true,
    onLongPress: (message) => react(message, '👍'),
    onReact: react,
    onQuotePress: nothing,
    onRetry: nothing,
    onAvatarPress: nothing,
    onOpenPhoto: nothing,
  }));
  return (
    <SurroundingsContext value={surroundings}>
      <ScrollView style={{ backgroundColor: c.bg }} contentContainerStyle={{ paddingBottom: 24 }}>
        {displayRows(messages, me, chat, outbox).map((row) => (
          <MessageRow key={row.message.id} row={row} highlight={row.message.id === 'jumped'} />
        ))}
      </ScrollView>
    </SurroundingsContext>
  );
}
