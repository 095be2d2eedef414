import { type AriaAttributes, type CSSProperties, useState } from 'react';
import { View } from 'react-native';
import type { DayInputProps } from './dayInputProps';

/** A box with the browser's own date field lying over it, seen only while somebody types into it. */
export function DayInput(props: DayInputProps) {
  const { label, value, start: _, min, max, onChange, style, typing, children, ...described } = props;
  const [focused, setFocused] = useState(false);
  return (
    <View
      style={[
        style,
        focused && { outlineWidth: 2, outlineStyle: 'solid', outlineOffset: 2, outlineColor: typing?.color },
      ]}
    >
      {children}
      <input
        {...(described as AriaAttributes)}
        type="date"
        aria-label={label}
        defaultValue={value}
        min={min}
        max={max}
        onClick={(event) => event.currentTarget.showPicker()}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        onChange={({ currentTarget: { value: day } }) => {
          // While a year is typed, the field names days of the first centuries.
          if (day >= min && day <= max) onChange(day);
        }}
        style={{
          ...(typing as CSSProperties),
          position: 'absolute',
          inset: 0,
          padding: '0 14px',
          border: 0,
          borderRadius: 'inherit',
          background: 'inherit',
          outline: 'none',
          opacity: focused ? 1 : 0,
          cursor: 'pointer',
        }}
      />
    </View>
  );
}
