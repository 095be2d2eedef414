import { useState } from 'react';
import { Pressable, StyleSheet, TextInput, type TextInputProps, View } from 'react-native';
import { fieldColors } from '@/platform/fieldColors';
import { Text, webNoOutline } from '../controls';
import { Icon } from '../Icon';
import { font } from '../theme';
import { N } from './palette';

type NightFieldProps = TextInputProps & {
  label?: string;
  /** Shows how much of `max` is used. */
  count?: boolean;
  max?: number;
};

export function NightField({ label, style, count, max, onFocus, onBlur, ...input }: NightFieldProps) {
  const [focused, setFocused] = useState(false);
  return (
    <View style={styles.column}>
      {label !== undefined && (
        <Text size={12} weight="bold" style={{ color: N.muted }}>
          {label}
        </Text>
      )}
      <TextInput
        placeholderTextColor={N.faint}
        {...fieldColors(N.amber)}
        accessibilityLabel={label}
        maxLength={max}
        {...input}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        style={[
          styles.field,
          input.multiline && styles.multiline,
          focused && { borderColor: N.amber },
          webNoOutline,
          style,
        ]}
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
  return (
    <View style={[styles.search, focusRing && styles.ring]}>
      <Icon name="search" size={16} color={N.muted} />
      <TextInput
        value={value}
        onChangeText={onChange}
        placeholder={placeholder}
        accessibilityLabel={placeholder}
        placeholderTextColor={N.muted}
        {...fieldColors(N.amber)}
        autoCorrect={false}
        autoFocus={autoFocus}
        returnKeyType="search"
        style={[styles.input, webNoOutline]}
      />
      {value !== '' && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Clear"
          hitSlop={10}
          onPress={() => onChange('')}
          style={styles.clear}
        >
          <Icon name="close" size={14} color={N.muted} strokeWidth={2.4} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 6 },
  field: {
    minHeight: 46,
    paddingHorizontal: 14,
    paddingVertical: 0,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.bg,
    color: N.ink,
    fontFamily: font.bodyMedium,
    fontSize: 16,
    textAlignVertical: 'center',
  },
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
  input: {
    flex: 1,
    minWidth: 0,
    height: 44,
    paddingVertical: 0,
    color: N.ink,
    fontFamily: font.body,
    fontSize: 15,
  },
  clear: { padding: 5, margin: -5 },
});
