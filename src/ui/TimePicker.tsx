/*
 * Shows a time of day and changes it by buttons for the hour, the minutes and the half of the day.
 * The picker holds no state: `value` is parsed at each render, a press computes new numbers, and
 * `hhmm` wraps them into the text given to `onChange`. Since `hhmm` carries nothing from minutes
 * to hours, the minute buttons work out that carry first.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { timeOfDayLabel } from '@/rules';
import { Text } from './controls';
import { Icon, type IconName } from './Icon';
import { useTheme } from './theme';

/**
 * In JavaScript `%` keeps the sign of its left side, so the size is added and the remainder taken
 * again: -1 of 24 gives -1, then 23, while 24 gives 0, then 24, then 0.
 */
const within = (value: number, size: number) => ((value % size) + size) % size;
const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "09:05". Both numbers wrap around, each by itself. */
export const hhmm = (hours: number, minutes: number) =>
  `${twoDigits(within(hours, 24))}:${twoDigits(within(minutes, 60))}`;

/** Hours and minutes of such a text; what can't be read counts as 0. */
export function parseHHMM(text: string): [hours: number, minutes: number] {
  // An empty part is 0 as well, as `Number('')` is 0. Ranges aren't checked here.
  const [hours, minutes] = text.split(':').map((part) => (Number.isFinite(Number(part)) ? Number(part) : 0));
  // Without a colon there is no second part: "7" gives [7, 0].
  return [hours ?? 0, minutes ?? 0];
}

type Props = {
  /** "HH:MM", by the 24-hour clock. */
  value: string;
  /**
   * Gets a padded "HH:MM" within the day; the display changes once that comes back as `value`.
   */
  onChange: (value: string) => void;
  /**
   * Added to the minutes as they are, without rounding to a multiple: 09:07 goes to 09:12 by 5.
   */
  minuteStep?: number;
};

/** A time of day, set by large buttons in steps. */
export function TimePicker({ value, onChange, minuteStep = 5 }: Props) {
  const [hours, minutes] = parseHHMM(value);
  const step = (by: number) => {
    // Left unwrapped, so that `floor` finds the carry, also downwards. 23:55 and 5 make 60, a
    // carry of 1, and 24:60 wraps to 00:00; 00:00 and -5 make a carry of -1, which ends as 23:55.
    const next = minutes + by;
    onChange(hhmm(hours + Math.floor(next / 60), next));
  };
  const isAfternoon = hours >= 12;
  return (
    <View
      role="group"
      accessibilityLabel={`Time ${timeOfDayLabel(hhmm(hours, minutes))}`}
      accessibilityLiveRegion="polite"
      style={styles.row}
    >
      <Column later="Later hour" earlier="Earlier hour" onStep={(by) => onChange(hhmm(hours + by, minutes))}>
        {hours % 12 || 12}
      </Column>
      <Text display size={34} aria-hidden>
        :
      </Text>
      <Column
        later={`${minuteStep} minutes later`}
        earlier={`${minuteStep} minutes earlier`}
        onStep={(by) => step(by * minuteStep)}
      >
        {twoDigits(minutes)}
      </Column>
      <View role="radiogroup" accessibilityLabel="Half of the day" style={styles.halves}>
        <Half label="AM" chosen={!isAfternoon} onChoose={() => onChange(hhmm(hours - 12, minutes))} />
        <Half label="PM" chosen={isAfternoon} onChoose={() => onChange(hhmm(hours + 12, minutes))} />
      </View>
    </View>
  );
}

type ColumnProps = { later: string; earlier: string; onStep: (by: 1 | -1) => void; children: ReactNode };

const Column = ({ later, earlier, onStep, children }: ColumnProps) => (
  <View style={styles.column}>
    <StepButton icon="plus" label={later} onPress={() => onStep(1)} />
    <Text display size={34} style={styles.number}>
      {children}
    </Text>
    <StepButton icon="minus" label={earlier} onPress={() => onStep(-1)} />
  </View>
);

function StepButton({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [styles.step, { backgroundColor: pressed ? c.surface2 : c.surface }]}
    >
      <Icon name={icon} size={20} color={c.ink2} />
    </Pressable>
  );
}

/**
 * The chosen half takes no press, because moving by 12 hours again would leave it: PM at 13:00
 * would make 25, which wraps to 01:00.
 */
function Half({ label, chosen, onChoose }: { label: string; chosen: boolean; onChoose: () => void }) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={chosen}
      accessibilityLabel={label}
      onPress={chosen ? undefined : onChoose}
      style={[styles.half, { backgroundColor: chosen ? c.accent : c.surface }]}
    >
      <Text weight="bold" size={15} style={{ color: chosen ? c.accentInk : c.ink2 }}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  column: { alignItems: 'center', gap: 6 },
  number: { minWidth: 52, textAlign: 'center', fontVariant: ['tabular-nums'] },
  step: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  halves: { marginLeft: 12, gap: 8 },
  half: { width: 56, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
});
