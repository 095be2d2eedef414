import { isValidElement, type ReactNode, type Ref, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { useKeepRunning } from '@/core/keepRunning';
import { fieldColors } from '@/platform/fieldColors';
import { font, useTheme } from '../theme';
import { IconButton } from './IconButton';
import { Text } from './Text';
import { webNoOutline } from './webNoOutline';

type Props = TextInputProps & {
  label?: string;
  error?: string | null;
  /** Shown while there is no error. */
  hint?: ReactNode;
  /** Only colours the border. */
  good?: boolean;
  prefix?: string;
  /** Hides the text, with an eye to show it. */
  secure?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  ref?: Ref<TextInput>;
};

export function Field(props: Props) {
  const { label, error, hint, good, prefix, secure, containerStyle, style, onFocus, onBlur, ref, ...input } =
    props;
  const { c } = useTheme();
  const [focused, setFocused] = useState(false);
  const [shown, setShown] = useState(false);
  useKeepRunning(!!input.value);
  const border = error ? c.danger : good ? c.online : focused ? c.accent : c.fieldLine;
  return (
    <View style={[styles.column, containerStyle]}>
      {label && (
        <Text size={14} weight="medium">
          {label}
        </Text>
      )}
      <View
        style={[
          styles.box,
          { backgroundColor: c.field, borderColor: border },
          focused && !error && { boxShadow: `0 0 0 4px ${c.focus}` },
        ]}
      >
        {prefix && (
          <Text tone="faint" style={styles.prefix}>
            {prefix}
          </Text>
        )}
        <TextInput
          ref={ref}
          accessibilityLabel={label}
          placeholderTextColor={c.faint}
          {...fieldColors(c.accent)}
          secureTextEntry={secure && !shown}
          {...input}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, { color: c.ink }, webNoOutline, style]}
        />
        {secure && (
          <IconButton
            name={shown ? 'eyeOff' : 'eye'}
            label={shown ? 'Hide password' : 'Show password'}
            box={44}
            size={20}
            color={c.muted}
            onPress={() => setShown(!shown)}
          />
        )}
      </View>
      {error ? (
        <Text size={13} weight="medium" tone="danger" accessibilityLiveRegion="polite">
          {error}
        </Text>
      ) : isValidElement(hint) ? (
        hint
      ) : (
        hint && (
          <Text size={12} tone="muted">
            {hint}
          </Text>
        )
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 6 },
  box: {
    minHeight: 50,
    borderWidth: 1.5,
    borderRadius: 12,
    paddingLeft: 14,
    flexDirection: 'row',
    alignItems: 'center',
  },
  prefix: { marginRight: 2 },
  input: { flex: 1, minWidth: 0, minHeight: 46, paddingRight: 14, fontFamily: font.body, fontSize: 16 },
});
