/*
 * Provides a labelled text field and a search box in night colours, both built on the shared
 * controls. Each passes its remaining props on to the control and adds its own frame and text
 * styles.
 */
import { StyleSheet, type TextInputProps, View } from 'react-native';
import { SearchBox as DaySearchBox, Text, TextBox } from '../controls';
import { font } from '../theme';
import { N } from './palette';
import { useStrongEdge } from './useStrongEdge';

type NightFieldProps = TextInputProps & {
  label?: string;
  /** Shows how much of `max` is used. */
  count?: boolean;
  max?: number;
  /** Framed in amber. */
  amber?: boolean;
};

export function NightField({ label, style, count, max, amber, ...input }: NightFieldProps) {
  const edge = useStrongEdge();
  // The spread follows the label and `max`, so a caller's own `accessibilityLabel` or `maxLength`
  // wins. Amber comes last in the frame, over the strong edge. The counter needs both `count` and
  // `max`, and reads `value`: a field that isn't given one shows 0.
  return (
    <View style={styles.column}>
      {label !== undefined && (
        <Text size={12} weight="bold" tone="muted">
          {label}
        </Text>
      )}
      <TextBox
        accessibilityLabel={label}
        maxLength={max}
        {...input}
        boxStyle={[styles.field, edge, amber && { borderColor: N.amber }]}
        style={[styles.text, input.multiline && styles.multiline, style]}
      />
      {count && max !== undefined && (
        <Text size={12} tone="faint" style={styles.count}>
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

/**
 * `focusRing` is set by the caller and doesn't follow the focus by itself. It comes after the
 * strong edge, so the amber border shows.
 */
export const SearchBox = ({ onChange, focusRing, ...input }: SearchBoxProps) => (
  <DaySearchBox
    small
    {...input}
    onChangeText={onChange}
    boxStyle={[styles.search, useStrongEdge(), focusRing && styles.ring]}
    style={styles.input}
  />
);

/**
 * Frame heights include the border: the field's 46 is the text's 44 plus 1 above and below, and
 * the search box's 44 is 42 plus the same. Change them in pairs.
 */
const styles = StyleSheet.create({
  column: { gap: 6 },
  field: { minHeight: 46, borderRadius: 14, borderWidth: 1, borderColor: N.edge, backgroundColor: N.bg },
  text: { minHeight: 44, paddingVertical: 0, fontFamily: font.bodyMedium, textAlignVertical: 'center' },
  multiline: { minHeight: 96, paddingVertical: 12, textAlignVertical: 'top' },
  count: { textAlign: 'right' },
  search: { minHeight: 44, borderRadius: 22, borderWidth: 1, borderColor: N.line2, backgroundColor: N.card },
  ring: { borderWidth: 1.5, borderColor: N.amber, boxShadow: '0 0 16px rgba(255,165,74,0.2)' },
  input: { minHeight: 42, paddingVertical: 0, fontSize: 15 },
});
