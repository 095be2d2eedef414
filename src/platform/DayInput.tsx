import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { Pressable } from 'react-native';
import { type DayInputProps, toDay } from './dayInputProps';

/**
 * At noon: the engine knows only today's offset from London, the picker also that of back then. At midnight, an hour
 * between them made it another day.
 */
const toDate = (day: string) => new Date(`${day}T12:00:00`);

/** A box that opens the phone's date picker. */
export function DayInput(props: DayInputProps) {
  const { label, value, start, min, max, onChange, style, typing: _, children, ...described } = props;
  const open = () =>
    DateTimePickerAndroid.open({
      mode: 'date',
      value: toDate(value || start),
      minimumDate: toDate(min),
      maximumDate: toDate(max),
      onValueChange: (_, date) => onChange(toDay(date)),
    });
  return (
    <Pressable
      {...described}
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={open}
      style={style}
    >
      {children}
    </Pressable>
  );
}
