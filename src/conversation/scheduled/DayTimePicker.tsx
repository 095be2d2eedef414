/*
 * Lets a day and a time be chosen separately and reports both as one timestamp in local time. The
 * parent owns that timestamp, while the wanted time of day is also kept here as text, because the
 * two can differ on a day when the clocks change. Both the day row and the time picker report
 * through `choose`. Past times aren't refused here: an earlier hour of today is passed on like the
 * rest.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { isSameDay } from '@/rules';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { hhmm, parseHHMM, TimePicker } from '@/ui/TimePicker';
import { useTheme } from '@/ui/theme';
import { dayName } from './whenLabel';

const DAYS = 8;

type Props = { value: number; onChange: (at: number) => void };

/** Today or one of the seven days after it, and a time of that day. */
export function DayTimePicker({ value, onChange }: Props) {
  const { c } = useTheme();
  const now = useNow(60_000);
  // An hour that the clocks leave out gives a later one. Stepping goes on from what was asked for, or it would stick.
  const [time, setTime] = useState(() => hhmm(new Date(value).getHours(), new Date(value).getMinutes()));
  // Hours beyond 23 carry over into later days: 48 gives midnight two days on. Counting in local
  // hours keeps it at midnight even across a day of 23 or 25 hours.
  const days = Array.from({ length: DAYS }, (_, ahead) => new Date(now).setHours(24 * ahead, 0, 0, 0));
  // `day` may be any moment of the wanted day, since its hours are overwritten: the row passes
  // midnight, the time picker passes `value` itself.
  const choose = (day: number, time: string) => {
    setTime(time);
    onChange(new Date(day).setHours(...parseHHMM(time), 0, 0));
  };
  return (
    <View style={styles.column}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        role="radiogroup"
        accessibilityLabel="Day"
        contentContainerStyle={styles.days}
      >
        {days.map((day) => {
          // With a value outside the eight days, no day is marked.
          const chosen = isSameDay(day, value);
          return (
            <Pressable
              key={day}
              accessibilityRole="radio"
              aria-checked={chosen}
              onPress={() => choose(day, time)}
              style={[styles.day, { backgroundColor: chosen ? c.accent : c.surface }]}
            >
              <Text size={14} weight="bold" style={{ color: chosen ? c.accentInk : c.ink2 }}>
                {dayName(day, now)}
              </Text>
            </Pressable>
          );
        })}
      </ScrollView>
      <TimePicker value={time} onChange={(next) => choose(value, next)} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 20 },
  days: { gap: 8, paddingHorizontal: 24 },
  day: { height: 40, borderRadius: 20, paddingHorizontal: 16, justifyContent: 'center' },
});
