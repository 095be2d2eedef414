import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { ConstellationMember } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { wholeName } from '@/core/format';
import { STATUS_WORD } from '@/core/roles';
import { useSession } from '@/core/session';
import { useIsAhead } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Glyph, SpeakerGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { useStrongNight } from '@/ui/theme';
import { MemberFace } from './MemberFace';

type Props = {
  member: ConstellationMember;
  /** Under which role they are listed, and its colour. */
  title: string;
  color: string;
  /** What they are doing. */
  doing?: string;
  inVoice?: boolean;
  compact: boolean;
  onPick: (member: ConstellationMember) => void;
  trailing?: (member: ConstellationMember) => ReactNode;
};

/** It's drawn again only when what it shows has changed. */
export const MemberRow = memo(function MemberRow({
  member,
  title,
  color,
  doing,
  inVoice,
  compact,
  onPick,
  trailing,
}: Props) {
  const { user, status, timedOutUntil } = member;
  const isMe = useSession((s) => s.user?.id === user.id);
  const isOut = useIsAhead(timedOutUntil);
  const isStrong = useStrongNight();
  const line = isOut ? 'Timed out' : (doing ?? (status === 'offline' ? undefined : STATUS_WORD[status]));
  const name = wholeName(user);
  const pick = () => onPick(member);

  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[name, isMe && 'you', line, title].filter(Boolean).join(', ')}
        accessibilityHint="Opens their actions"
        onPress={pick}
        onLongPress={() => {
          haptic.medium();
          pick();
        }}
        style={({ pressed }) => [
          styles.person,
          compact ? styles.compact : styles.roomy,
          status === 'offline' && !isMe && !isStrong && styles.away,
          pressed && { backgroundColor: N.card2 },
        ]}
      >
        <MemberFace m={member} size={compact ? 30 : 38} ring={compact ? N.side : N.bg} />
        <View style={styles.texts}>
          <View style={styles.name}>
            <Text
              size={compact ? 14 : 15}
              weight="bold"
              numberOfLines={1}
              style={[styles.shrinking, { color }]}
            >
              {name}
            </Text>
            {isMe && (
              <Text size={12} tone="faint" style={styles.you}>
                {'  you'}
              </Text>
            )}
          </View>
          {!compact && line !== undefined && <Line text={line} inVoice={inVoice} isOut={isOut} />}
        </View>
      </Pressable>
      {trailing?.(member)}
    </View>
  );
});

type LineProps = { text: string; inVoice?: boolean; isOut: boolean };

function Line({ text, inVoice, isOut }: LineProps) {
  const color = inVoice ? N.greenText : isOut ? N.amber : undefined;
  return (
    <View style={styles.line}>
      {inVoice ? (
        <SpeakerGlyph size={13} color={color} />
      ) : (
        isOut && <Glyph name="timer" size={13} color={color} />
      )}
      <Text
        size={13}
        numberOfLines={1}
        tone="muted"
        style={[styles.shrinking, color !== undefined && { color }]}
      >
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  away: { opacity: 0.6 },
  person: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderRadius: 12,
  },
  compact: { minHeight: 44, gap: 10 },
  roomy: { minHeight: 52, gap: 12 },
  texts: { flex: 1, minWidth: 0, paddingVertical: 4 },
  name: { flexDirection: 'row', alignItems: 'baseline' },
  you: { flexShrink: 0 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  shrinking: { flexShrink: 1 },
});
