import { Pressable, StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { sendText } from '@/core/stores/outbox';
import { inSentence } from '@/rules';
import { Text } from '@/ui/controls';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { shortName, useNamed } from '../names';
import { useSurroundings } from '../surroundings';
import { waveSummary } from './waveSummary';

const WAVE = '👋';

/** Somebody joined the constellation, and can be greeted. */
export function JoinLine({ message }: { message: Message }) {
  const edge = useStrongEdge();
  const { meId, canAct, compact, onReact } = useSurroundings();
  const { senderId, event, reactions, conversationId } = message;
  const wavers = reactions.find(({ emoji }) => emoji === WAVE)?.userIds ?? [];
  const who = useNamed((people) => shortName(people, senderId, meId));
  const summary = useNamed((people) => waveSummary(wavers, meId, (id) => shortName(people, id, meId)));
  const place = (event?.type === 'cxJoined' && event.name) || 'the constellation';
  const isMe = senderId === meId;
  const hasWaved = wavers.includes(meId);

  function wave() {
    onReact?.(message, WAVE);
    sendText(conversationId, WAVE);
  }

  return (
    <View style={styles.line}>
      <Text
        size={14}
        accessibilityLabel={[`${who} joined ${place}`, summary].filter(Boolean).join('. ')}
        tone="ink2"
        style={styles.sentence}
      >
        <Text size={14} weight="bold" tone="online">
          {'→ '}
        </Text>
        <Text size={14} weight="bold">
          {who}
        </Text>
        {` joined ${inSentence(place)}${isMe ? '' : '. Say hi!'}`}
      </Text>
      <View style={styles.waves}>
        {!isMe && canAct && !compact && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={hasWaved ? `You waved at ${who}` : `Say hi to ${who} with a wave`}
            accessibilityState={{ selected: hasWaved }}
            disabled={hasWaved}
            hitSlop={6}
            onPress={wave}
            style={({ pressed }) => [
              styles.button,
              edge,
              hasWaved && styles.waved,
              pressed && styles.pressed,
            ]}
          >
            <Text size={13} weight="bold">
              {`${WAVE} ${hasWaved ? 'You waved' : 'Say hi'}`}
            </Text>
          </Pressable>
        )}
        {summary !== '' && (
          <Text aria-hidden size={12} tone="faint" style={styles.summary}>
            {summary}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // In line with what stands beside the faces.
  line: { marginTop: 10, paddingLeft: 62, paddingRight: 16, gap: 6 },
  sentence: { textAlign: 'left' },
  waves: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  button: {
    minHeight: 32,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: N.edge2,
    backgroundColor: N.card,
  },
  waved: { borderColor: N.amber, backgroundColor: N.raised },
  pressed: { opacity: 0.7 },
  summary: { flexShrink: 1 },
});
