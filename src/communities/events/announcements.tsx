/*
 * Puts the card of an event below the message that announces it. Announced maps message ids to
 * events; RowWithEvent looks its own row up there and otherwise draws the plain message. Without a
 * provider the map is empty, and each row stays plain.
 */
import { createContext, use } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CommunityEvent } from '@/core/constellationRecords';
import { useCx } from '@/core/stores/constellations';
import type { DisplayRow } from '@/messages/displayRows';
import { NebulaMessage } from '@/messages/nebula/NebulaMessage';
import { joinVoice } from '../voice/joinVoice';
import { EventCard } from './EventCard';

/** Lets the rows within know which messages announce an event. */
export const Announced = createContext<ReadonlyMap<string, CommunityEvent>>(new Map());

type Props = { row: DisplayRow; highlight: boolean };

/** A message, with the card of the event that it announces. */
export function RowWithEvent({ row, highlight }: Props) {
  const event = use(Announced).get(row.message.id);
  // A deleted message loses its card even while the map still holds the event.
  return event && !row.message.deleted ? (
    <Announcement row={row} highlight={highlight} event={event} />
  ) : (
    <NebulaMessage row={row} highlight={highlight} />
  );
}

function Announcement({ row, highlight, event }: Props & { event: CommunityEvent }) {
  // Undefined while no details are held for that constellation; the message then shows without a
  // card.
  const c = useCx((s) => s.details[event.constellationId]);
  const message = { ...row.message, body: 'made an event 📅' };
  return (
    <>
      <NebulaMessage row={{ ...row, message }} highlight={highlight} />
      {c && (
        <View style={styles.card}>
          <EventCard event={event} c={c} onJoinVoice={(nebulaId) => joinVoice(c, nebulaId)} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({ card: { paddingHorizontal: 16, paddingBottom: 6 } });
