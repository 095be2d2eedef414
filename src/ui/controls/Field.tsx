/*
 * Puts a label above a text box, and an error or else a hint below it. The same error or hint text
 * is handed to described with a shared id, which ties it to the input. Whatever props the field
 * doesn't use itself go on to TextBox, the ref among them.
 */
import { isValidElement, type ReactNode, type Ref, useId, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { described } from '@/platform/fields';
import { useTheme } from '../theme';
import { IconButton } from './IconButton';
import { Text } from './Text';
import { TextBox } from './TextBox';

type Props = TextInputProps & {
  label?: string;
  /**
   * An empty string counts as no error, just like null.
   */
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
  // What stays in input is spread after the label, the hiding of text and the description, so a
  // caller can override those. The border, the ring and what stands before and after the text are
  // set later and can't be replaced that way.
  const { label, error, hint, good, prefix, secure, containerStyle, ...input } = props;
  const { c } = useTheme();
  // Whether the eye has uncovered a secure text. It starts hidden each time the field is mounted.
  const [shown, setShown] = useState(false);
  // Carried by the error or by a plain hint below. A hint that is an element is drawn as it comes,
  // without this id, and isn't passed to described.
  const about = useId();
  // An error decides the border's colour before good does, and turns the ring off.
  return (
    <View style={[styles.column, containerStyle]}>
      {label && (
        <Text size={14} weight="medium">
          {label}
        </Text>
      )}
      <TextBox
        accessibilityLabel={label}
        secureTextEntry={secure && !shown}
        {...described(about, error || (typeof hint === 'string' ? hint : null), !!error)}
        {...input}
        edge={error ? c.danger : good ? c.online : undefined}
        ring={!error}
        before={
          prefix && (
            <Text tone="faint" style={styles.prefix}>
              {prefix}
            </Text>
          )
        }
        after={
          secure && (
            <IconButton
              name={shown ? 'eyeOff' : 'eye'}
              label={shown ? 'Hide password' : 'Show password'}
              box={44}
              size={20}
              color={c.muted}
              onPress={() => setShown(!shown)}
            />
          )
        }
      />
      {error ? (
        <Text nativeID={about} size={13} weight="medium" tone="danger" accessibilityLiveRegion="polite">
          {error}
        </Text>
      ) : isValidElement(hint) ? (
        hint
      ) : (
        hint && (
          <Text nativeID={about} size={12} tone="muted">
            {hint}
          </Text>
        )
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 6 },
  prefix: { marginRight: 2 },
});
