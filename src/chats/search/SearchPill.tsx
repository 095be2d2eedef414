/*
 * A controlled search field: the text lives with the caller, and each change, clearing included,
 * goes out through onChange. Whether that text is empty decides both ends of the field, emblem and
 * own status or search icon and clear button. Where focusOnKey is set, the field also answers
 * requests left in the useSearchFocus store, emptying itself and taking the focus.
 */
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { Pressable, StyleSheet, type TextInput, View } from 'react-native';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { keepFocus } from '@/platform/buttons';
import { dotFor } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { IconButton, TextBox } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { statusMenu } from '../statusMenu';
import { useSearchFocus } from './searchFocus';

type Props = {
  value: string;
  onChange: (text: string) => void;
  /** Also names the field. */
  placeholder: string;
  /** The shortcut for searching leads here. */
  focusOnKey?: boolean;
};

/** Searches the app from its first page. While nothing is searched for, it shows how others see me. */
export function SearchPill({ value, onChange, placeholder, focusOnKey = false }: Props) {
  const { c } = useTheme();
  const field = useRef<TextInput>(null);
  // Emptying the text also swaps the pressed button for the status avatar, so the focus is put
  // back into the field for typing on.
  const clear = () => {
    onChange('');
    field.current?.focus();
  };
  useOnKey(field, () => onChange(''), focusOnKey);
  return (
    <TextBox
      ref={field}
      value={value}
      onChangeText={onChange}
      placeholder={placeholder}
      placeholderTextColor={c.muted}
      autoCorrect={false}
      autoCapitalize="none"
      returnKeyType="search"
      boxStyle={[styles.pill, { backgroundColor: c.surface, borderColor: c.surface }]}
      style={styles.input}
      before={
        <View aria-hidden style={styles.mark}>
          {value ? <Icon name="search" color={c.muted} /> : <Emblem width={26} height={19} />}
        </View>
      }
      after={
        value ? (
          <IconButton {...keepFocus} name="close" label="Clear search" size={20} box={44} onPress={clear} />
        ) : (
          <MyStatus />
        )
      }
    />
  );
}

/**
 * Until a status of one's own is held, it counts as 'online'. Without a signed-in user the end of
 * the field stays empty.
 */
function MyStatus() {
  const { c } = useTheme();
  const me = useSession((s) => s.user);
  const status = useStore((s) => s.myStatus?.status ?? 'online');
  if (!me) return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Your status: ${status}`}
      onPress={statusMenu}
      style={({ pressed }) => [styles.me, pressed && styles.pressed]}
    >
      <Avatar user={me} size={34} status={dotFor(status)} ring={c.surface} />
    </Pressable>
  );
}

/** A way here from another screen takes the keyboard along, until it's over. */
const FOCUS_DELAY_MS = 120;

/** Each press of the shortcut begins a new search, at once: what is typed from then on belongs to that. */
function useOnKey(field: RefObject<TextInput | null>, begin: () => void, isWanted: boolean) {
  const askedAt = useSearchFocus((s) => s.at);
  // `begin` is a new function at each drawing. As a dependency it would run the effect again each
  // time, and wipe out what was just typed.
  const onPress = useEffectEvent(begin);
  useEffect(() => {
    // Zero means that nothing is asked for. A field that isn't wanted leaves the request standing,
    // so one that is drawn later can still take it up.
    if (!isWanted || askedAt === 0) return;
    onPress();
    field.current?.focus();
    const timer = setTimeout(() => {
      // The request is settled only here, because the change of `at` runs the effect's cleanup.
      // Reset any earlier, it would clear this timer and the second focus would never come.
      useSearchFocus.setState({ at: 0 });
      field.current?.focus();
    }, FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [field, isWanted, askedAt]);
}

const styles = StyleSheet.create({
  pill: {
    minHeight: 56,
    borderRadius: 28,
    marginHorizontal: 12,
    marginVertical: 8,
    paddingLeft: 0,
    paddingRight: 4,
  },
  input: { minHeight: 52, paddingRight: 8 },
  mark: { width: 48, alignItems: 'center' },
  me: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
});
