/*
 * Lists the members whose time-out is still running, with when it ends, and draws nothing if there
 * are none. A ticking clock drives both the choice of members and the wording, so somebody drops
 * off the list when their time is up, without news from the server.
 */
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { wholeNamesApart } from '@/core/format';
import { daysFromNow, timeWriter } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { Section } from '../kit/Section';

/**
 * An end six days from now is written with its weekday, one seven days from now with its date.
 */
const dayAndTime = timeWriter({ weekday: 'short', hour: 'numeric', minute: '2-digit' });
const dateAndTime = timeWriter({ month: 'short', day: 'numeric', hour: 'numeric', minute: '2-digit' });

/** In a week, it's the same day of the week as today. */
const endTime = (until: string, now: number) =>
  (daysFromNow(until, now) < 7 ? dayAndTime : dateAndTime)(until);

/** Who has to be silent for now. */
export function TimedOut({ c: { members } }: { c: ConstellationDetail }) {
  const now = useNow(10_000);
  // A member without an end is dropped, and so is one whose end can't be parsed, since NaN is
  // never greater than `now`.
  const silent = members.flatMap(({ user, timedOutUntil: until }) =>
    until && Date.parse(until) > now ? [{ user, until }] : [],
  );
  if (silent.length === 0) return null;
  // Built from all members, not from the silent alone, so that a namesake who may speak is told
  // apart too.
  const nameOf = wholeNamesApart(members.map(({ user }) => user));
  return (
    <View style={styles.block}>
      <Section title={`Timed out now · ${silent.length}`}>
        <Card style={styles.card}>
          {silent.map(({ user, until }) => (
            <Text key={user.id} size={14} tone="ink2">
              <Text size={14} weight="bold">
                {nameOf(user)}
              </Text>
              {` until ${endTime(until, now)}`}
            </Text>
          ))}
        </Card>
      </Section>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { paddingTop: 8, paddingBottom: 4 },
  card: { paddingHorizontal: 14, paddingVertical: 12, gap: 8 },
});
