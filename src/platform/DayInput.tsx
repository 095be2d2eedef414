import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { Pressable } from 'react-native';
import { type DayInputProps, toDay } from './dayInputProps';

const toDate = (day: string) => new Date(`${day}T00:00:00`);

/** A box that opens the phone's date picker. */
export function DayInput(props: DayInputProps) {
  const { label, value, start, min, max, onChange, style, typing: _, children, ...described } = props;
  const open = () =>
    DateTimePickerAndroid.open({
      mode: 'date',
      value: toDate(value || start),
      minimumDate: toDate(min),
      maximumDate: toDate(max),
      onChange: (event, date) => {
        if (event.type === 'set' && date) onChange(toDay(date));
      },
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
