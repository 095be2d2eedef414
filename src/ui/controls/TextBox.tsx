import { type ReactNode, type Ref, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { useKeepRunning } from '@/core/keepRunning';
import { fieldColors } from '@/platform/fields';
import { hasTouchScreen } from '@/platform/touchScreen';
import { font, useTheme } from '../theme';
import { webNoOutline } from './webNoOutline';

type InputProps = TextInputProps & { ref?: Ref<TextInput> };

/** What one types into, in every field. While a text stands there, no update restarts the app. */
export function Input({ style, ...props }: InputProps) {
  const { c } = useTheme();
  useKeepRunning(!!props.value);
  return (
    <TextInput
      placeholderTextColor={c.faint}
      {...fieldColors(c.accent)}
      // Held sideways, a phone would cover the whole app with a field of its own.
      disableFullscreenUI
      // Only a keyboard on the screen is to go away with Return.
      blurOnSubmit={hasTouchScreen ? undefined : false}
      {...props}
      style={[styles.text, { color: c.ink }, webNoOutline, style]}
    />
  );
}

type Props = InputProps & {
  before?: ReactNode;
  after?: ReactNode;
  /** Of the frame, also while it's focused. */
  edge?: string;
  /** Whether the focus puts a ring around the frame. */
  ring?: boolean;
  boxStyle?: StyleProp<ViewStyle>;
};

/** The same in a frame, which shows where the keyboard is. */
export function TextBox({
  before,
  after,
  edge,
  ring = true,
  boxStyle,
  style,
  onFocus,
  onBlur,
  ...input
}: Props) {
  const { c } = useTheme();
  const [focused, setFocused] = useState(false);
  return (
    <View
      style={[
        styles.box,
        { backgroundColor: c.field, borderColor: edge ?? c.fieldLine },
        boxStyle,
        focused && { borderColor: edge ?? c.accent },
        focused && ring && { boxShadow: `0 0 0 4px ${c.focus}` },
      ]}
    >
      {before}
      <Input
        accessibilityLabel={input.placeholder}
        {...input}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        style={[styles.inBox, style]}
      />
      {after}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    minHeight: 50,
    borderWidth: 1.5,
    borderRadius: 12,
    paddingLeft: 14,
    flexDirection: 'row',
    alignItems: 'center',
  },
  // A phone's fields would have some of their own.
  text: { flex: 1, minWidth: 0, padding: 0, fontFamily: font.body, fontSize: 16 },
  inBox: { minHeight: 46, paddingRight: 14 },
});
