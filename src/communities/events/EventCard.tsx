/*
 * Draws a planned event: when and where it is, who hosts it, who is going, and what can be done
 * about it. standing turns the event and a time into a phase and a label, and the phase decides
 * which controls appear. The time comes from a slow clock, corrected at the start and whenever the
 * card is drawn. The voice channel is looked up in the constellation, so its name and the number
 * of people in it follow that record.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { CommunityEvent, ConstellationDetail } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { serverNow } from '@/core/serverTime';
import { eventPhase, eventTimeLabel, eventWhenLabel, rsvpSummary } from '@/rules/plannedEvents';
import { useIsAhead, useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { FaceRow } from '@/ui/night/FaceRow';
import { SpeakerGlyph } from '@/ui/night/glyphs';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { useIsInVoice } from '../voice/voiceHere';
import { DateTile } from './DateTile';
import { EveningLight } from './EveningLight';
import { RsvpRow } from './RsvpRow';

/**
 * onJoinVoice is also called for somebody who is already in; the button then reads as opening the
 * voice channel.
 */
type Props = {
  event: CommunityEvent;
  c: Pick<ConstellationDetail, 'me' | 'nebulas' | 'voice'>;
  onJoinVoice: (nebulaId: string) => void;
};

/** How wide "· " is. Where the line breaks, it lies beyond the edge. */
const DOT = 6;

/** An event that changes shows at once where it stands, and doesn't wait for the clock. */
function standing(event: CommunityEvent, drawnAt: number) {
  // The clock's time may be up to 30 seconds old. If it says 18:59:40 and the event changes at
  // 18:59:55, the later time counts.
  const now = Math.max(drawnAt, serverNow());
  return { phase: eventPhase(event, now), label: eventWhenLabel(event, now) };
}

/** An event, under the message that announces it. */
export function EventCard({ event, c, onJoinVoice }: Props) {
  const now = useNow(30_000);
  // Whoever waits for it joins at the minute.
  const begun = useIsAhead(event.startsAt) ? 0 : Date.parse(event.startsAt);
  // begun is 0 until the start and can't win before it. Then it is the start itself: for 19:00:00,
  // with the clock still at 18:59:50, the card goes by 19:00:00 and is live.
  const { phase, label } = standing(event, Math.max(now, begun));
  // Undefined if the event has no voice channel or it isn't among the nebulas; the channel's name
  // and the join button are then left out.
  const voice = c.nebulas.find(({ id }) => id === event.voiceNebulaId);
  // A channel without an entry in voice counts as empty.
  const inVoice = c.voice.find(({ nebulaId }) => nebulaId === voice?.id)?.userIds.length ?? 0;
  const isIn = useIsInVoice(voice?.id ?? '');
  // Draws the card again when the timeout ends, so the join button appears without a reload.
  const isTimedOut = useIsAhead(c.me.timedOutUntil);
  const isCancelled = phase === 'cancelled';
  const isLive = phase === 'live';
  // With three people in Campfire it reads "Happening now · 3 in Campfire". While nobody is there,
  // the plain label stays.
  const when = isLive && voice && inVoice > 0 ? `Happening now · ${inVoice} in ${voice.name}` : label;
  const { host, description } = event;
  // Grows with the system's font, as the dot does: at a scale of 1.5 it is 9. The row is moved
  // left by this much and its first text moved back, so a wrapped line begins with its dot outside
  // the clipped column and its words line up with the time above.
  const dot = DOT * useWindowDimensions().fontScale;
  // A cancelled card is faded as one picture; otherwise overlapping parts would show through each
  // other. Answers can be given until the event ends or is cancelled, but joining needs a live
  // event, a known channel and no timeout.
  return (
    <View needsOffscreenAlphaCompositing style={[styles.card, isCancelled && styles.cancelled]}>
      <View style={styles.head}>
        <EveningLight />
        <DateTile at={event.startsAt} />
        <View style={styles.facts}>
          <Text display size={17} style={isCancelled && styles.struck}>
            {event.title}
          </Text>
          <View style={[styles.place, { marginLeft: -dot }]}>
            <Text size={12} tone="ink2" style={[styles.fact, { marginLeft: dot }]}>
              {eventTimeLabel(event.startsAt)}
            </Text>
            {voice && (
              <View style={styles.voice}>
                <Text size={12} tone="ink2" style={styles.fact}>
                  ·
                </Text>
                <SpeakerGlyph size={12} color={N.amber} />
                <Text size={12} numberOfLines={1} tone="ink2" style={styles.fact}>
                  {voice.name}
                </Text>
              </View>
            )}
            {host && (
              <Text size={12} numberOfLines={1} tone="ink2" style={styles.fact}>
                · hosted by {firstNameOf(host)}
              </Text>
            )}
          </View>
          <Text size={12} weight="bold" style={styles.when}>
            {when}
          </Text>
        </View>
      </View>
      <View style={styles.body}>
        {!!description && (
          <Text size={13} tone="ink2" style={styles.description}>
            {description}
          </Text>
        )}
        {!isCancelled && phase !== 'ended' && <RsvpRow event={event} />}
        {isLive && voice && !isTimedOut && (
          <NightButton
            kind={isIn ? 'outline' : 'amber'}
            label={isIn ? "You're in · Open voice" : `Join ${voice.name}`}
            onPress={() => onJoinVoice(voice.id)}
          />
        )}
        <View style={styles.foot}>
          {event.faces.length > 0 && <FaceRow people={event.faces} size={24} />}
          <Text size={12} tone="muted" style={styles.count}>
            {isCancelled ? 'This event was cancelled.' : rsvpSummary(event.going, event.maybe)}
          </Text>
        </View>
      </View>
    </View>
  );
}

/**
 * overflow on facts is what hides the dot at the start of a wrapped line, and on card it cuts the
 * evening light to the round corners.
 */
const styles = StyleSheet.create({
  card: {
    marginTop: 8,
    marginLeft: 46,
    maxWidth: 480,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
    overflow: 'hidden',
  },
  cancelled: { opacity: 0.7 },
  head: { padding: 14, flexDirection: 'row', gap: 12 },
  facts: { flex: 1, minWidth: 0, overflow: 'hidden' },
  struck: { textDecorationLine: 'line-through' },
  place: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 4 },
  voice: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
  fact: { flexShrink: 1 },
  when: { color: '#ffd27a', marginTop: 4 },
  body: { padding: 12, gap: 10 },
  description: { lineHeight: 19 },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  count: { flexShrink: 1 },
});
