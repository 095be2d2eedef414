/*
 * Lets the user choose a birthday and shows it in words. The parent holds the value: a chosen day
 * goes out through onChange and comes back as value. One line below the box holds the hint or,
 * when there is one, the error in its place.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { longDate } from '@/core/format';
import { DayInput } from '@/platform/DayInput';
import { toDay } from '@/platform/dayInputProps';
import { described } from '@/platform/fields';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { font, useTheme } from '@/ui/theme';

/**
 * The age is only told here: the picker itself takes days up to today.
 */
const HINT = 'Never shown on your profile. You need to be 13 or older.';

type Props = {
  /** YYYY-MM-DD, or "" until one is chosen. */
  value: string;
  onChange: (birthday: string) => void;
  error?: string;
};

export function BirthdayField({ value, onChange, error }: Props) {
  const { c, dark } = useTheme();
  // The hint and the error both carry this id, and one of them is always mounted, so the input's
  // description has a target in either case.
  const about = useId();
  // With a time of day, the date is read where the phone is, and not in London. At noon no old offset moves it.
  const date = value && longDate(`${value}T12:00`);
  // An empty value gives an empty date, so the label asks for a choice and the placeholder shows
  // faintly; after "2001-05-09" both name that day.
  return (
    <View style={styles.column}>
      <Text size={14} weight="medium">
        Birthday
      </Text>
      <DayInput
        {...described(about, error ?? HINT, !!error)}
        label={date ? `Birthday, ${date}. Change` : 'Birthday. Choose a date'}
        value={value}
        start="2005-01-01"
        min="1900-01-01"
        max={toDay(new Date())}
        onChange={onChange}
        style={[styles.box, { backgroundColor: c.field, borderColor: error ? c.danger : c.fieldLine }]}
        typing={{ color: c.ink, fontFamily: font.body, fontSize: 16, colorScheme: dark ? 'dark' : 'light' }}
      >
        <Text tone={date ? 'ink' : 'faint'} style={styles.date}>
          {date || 'Choose a date'}
        </Text>
        <Icon name="chevronDown" size={18} color={c.muted} />
      </DayInput>
      {error ? (
        <Text nativeID={about} size={12} weight="medium" tone="danger" accessibilityLiveRegion="polite">
          {error}
        </Text>
      ) : (
        <Text nativeID={about} size={12} tone="muted">
          {HINT}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 6 },
  box: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: 12,
  },
  date: { flex: 1 },
});
