import { useRef } from 'react';
import { Pressable, StyleSheet, type TextInput, type TextInputProps, View } from 'react-native';
import { keepFocus } from '@/platform/keepFocus';
import { Text, TextBox } from '../controls';
import { Icon } from '../Icon';
import { font } from '../theme';
import { N } from './palette';

type NightFieldProps = TextInputProps & {
  label?: string;
  /** Shows how much of `max` is used. */
  count?: boolean;
  max?: number;
  /** Framed in amber. */
  amber?: boolean;
};

export function NightField({ label, style, count, max, amber, ...input }: NightFieldProps) {
  return (
    <View style={styles.column}>
      {label !== undefined && (
        <Text size={12} weight="bold" style={{ color: N.muted }}>
          {label}
        </Text>
      )}
      <TextBox
        accessibilityLabel={label}
        maxLength={max}
        {...input}
        boxStyle={[styles.field, amber && { borderColor: N.amber }]}
        style={[styles.text, input.multiline && styles.multiline, style]}
      />
      {count && max !== undefined && (
        <Text size={12} style={styles.count}>
          {input.value?.length ?? 0} / {max}
        </Text>
      )}
    </View>
  );
}

type SearchBoxProps = {
  value: string;
  onChange: (text: string) => void;
  placeholder: string;
  focusRing?: boolean;
  autoFocus?: boolean;
};

export function SearchBox({ value, onChange, placeholder, focusRing, autoFocus }: SearchBoxProps) {
  const field = useRef<TextInput>(null);
  const clear = () => {
    onChange('');
    field.current?.focus();
  };
  return (
    <TextBox
      ref={field}
      value={value}
      onChangeText={onChange}
      placeholder={placeholder}
      placeholderTextColor={N.muted}
      autoCorrect={false}
      autoFocus={autoFocus}
      returnKeyType="search"
      boxStyle={[styles.search, focusRing && styles.ring]}
      style={styles.input}
      before={<Icon name="search" size={16} color={N.muted} />}
      after={
        value !== '' && (
          <Pressable
            {...keepFocus}
            accessibilityRole="button"
            accessibilityLabel="Clear"
            hitSlop={10}
            onPress={clear}
            style={styles.clear}
          >
            <Icon name="close" size={14} color={N.muted} strokeWidth={2.4} />
          </Pressable>
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  column: { gap: 6 },
  field: { minHeight: 46, borderRadius: 14, borderWidth: 1, borderColor: N.edge, backgroundColor: N.bg },
  text: { minHeight: 44, paddingVertical: 0, fontFamily: font.bodyMedium, textAlignVertical: 'center' },
  multiline: { minHeight: 96, paddingVertical: 12, textAlignVertical: 'top' },
  count: { color: N.faint, textAlign: 'right' },
  search: {
    height: 44,
    paddingHorizontal: 14,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.card,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  ring: { borderWidth: 1.5, borderColor: N.amber, boxShadow: '0 0 16px rgba(255,165,74,0.2)' },
  input: { minHeight: 44, paddingVertical: 0, paddingRight: 0, fontSize: 15 },
  clear: { padding: 5, margin: -5 },
});
