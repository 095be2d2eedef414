/*
 * Wraps TextBox as a rounded search field with a magnifier in front and, once there is text, a
 * button that clears it. The caller owns the text: typing and clearing both go through
 * onChangeText and show when the new value comes back.
 */
import { type RefObject, useRef } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextInput,
  type TextInputProps,
  type ViewStyle,
} from 'react-native';
import { keepFocus } from '@/platform/buttons';
import { Icon } from '../Icon';
import { useTheme } from '../theme';
import { IconButton } from './IconButton';
import { TextBox } from './TextBox';

type Props = Omit<TextInputProps, 'onChangeText'> & {
  value: string;
  onChangeText: (text: string) => void;
  placeholder: string;
  /** As high as the search on the first page. */
  tall?: boolean;
  /** With smaller icons. */
  small?: boolean;
  boxStyle?: StyleProp<ViewStyle>;
  /**
   * An object and not a function, because clearing reads its current.
   */
  ref?: RefObject<TextInput | null>;
};

/** What one searches a list with. Its placeholder names it. */
export function SearchBox({ value, onChangeText, tall, small, boxStyle, style, ref, ...input }: Props) {
  const { c } = useTheme();
  // Made on each draw even if a ref is passed, as a hook can't depend on a condition.
  const own = useRef<TextInput>(null);
  // Clearing needs a way to the input, with or without a ref from the caller.
  const field = ref ?? own;
  // The button disappears with the text, so the focus goes to the field and one can type on.
  const clear = () => {
    onChangeText('');
    field.current?.focus();
  };
  // The caller's props come after the defaults for correction, capitals and the return key, and
  // can change them. The two icons come later and stay.
  return (
    <TextBox
      ref={field}
      value={value}
      onChangeText={onChangeText}
      placeholderTextColor={c.muted}
      autoCorrect={false}
      autoCapitalize="none"
      returnKeyType="search"
      {...input}
      boxStyle={[
        styles.box,
        tall && styles.tall,
        { backgroundColor: c.surface, borderColor: c.surface },
        boxStyle,
      ]}
      style={[styles.input, style]}
      before={<Icon name="search" size={small ? 16 : 20} color={c.muted} />}
      after={
        value !== '' && (
          <IconButton
            {...keepFocus}
            name="close"
            label="Clear"
            size={small ? 14 : 16}
            box={40}
            onPress={clear}
          />
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  box: { minHeight: 48, borderRadius: 24, gap: 8 },
  tall: { minHeight: 56, borderRadius: 28 },
  input: { minHeight: 44 },
});
