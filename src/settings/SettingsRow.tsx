import { type ReactNode, useId } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { linkText } from '@/platform/buttons';
import { described } from '@/platform/fields';
import { SwitchMark, Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

type Toggle = { value: boolean; onChange: (value: boolean) => void };

type Does =
  /** With `selected`, the row is one choice of several. */
  | { onPress?: () => void; selected?: boolean; link?: undefined; toggle?: undefined }
  /** An address outside the app. */
  | { link: string; onPress?: undefined; selected?: undefined; toggle?: undefined }
  /** The row is a switch. */
  | { toggle: Toggle; onPress?: undefined; selected?: undefined; link?: undefined };

type Props = Does & {
  /** Null keeps the space of one, so that the row stands in line with those around it. */
  icon?: IconName | null;
  label: string;
  detail?: string;
  value?: string;
  /** Stands after the value. */
  right?: ReactNode;
  danger?: boolean;
  bold?: boolean;
  disabled?: boolean;
};

/** How wide the words stay beside what stands at the right. */
const LEAST_TEXT = 130;

/** One line of the settings. All of it is the control: its switch, tick or arrow only shows what it does. */
export function SettingsRow(props: Props) {
  const { icon, label, detail, value, right, danger, bold, disabled, onPress, selected, link, toggle } =
    props;
  const { c } = useTheme();
  const { fontScale } = useWindowDimensions();
  const about = useId();
  const content = (
    <>
      {icon === null && <View style={styles.icon} />}
      {icon && <Icon name={icon} size={22} color={danger ? c.danger : c.ink2} />}
      <View style={styles.sides}>
        <View style={[styles.texts, { flexBasis: right ? LEAST_TEXT * fontScale : 0 }]}>
          <View style={value ? styles.line : undefined}>
            <Text tone={danger ? 'danger' : 'ink'} weight={bold ? 'bold' : danger ? 'medium' : 'regular'}>
              {label}
            </Text>
            {value && (
              <Text size={14} tone="muted" numberOfLines={1}>
                {value}
              </Text>
            )}
          </View>
          {detail && (
            <Text nativeID={about} size={13} tone="muted">
              {detail}
            </Text>
          )}
        </View>
        {right}
      </View>
      <Trailing {...props} />
    </>
  );
  if (!onPress && !link && !toggle)
    return <View style={[styles.row, disabled && styles.disabled]}>{content}</View>;
  return (
    <Pressable
      needsOffscreenAlphaCompositing
      {...(selected === undefined
        ? { accessibilityRole: 'button' }
        : { accessibilityRole: 'radio', 'aria-checked': selected })}
      {...(toggle && {
        accessibilityRole: 'switch',
        accessibilityLabel: label,
        'aria-checked': toggle.value,
        ...described(about, detail),
      })}
      disabled={disabled}
      android_ripple={{ color: c.line }}
      onPress={toggle ? () => toggle.onChange(!toggle.value) : onPress}
      {...(link && linkText(link))}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: c.surface },
        disabled && styles.disabled,
      ]}
    >
      {content}
    </Pressable>
  );
}

function Trailing({ selected, toggle, onPress, link }: Does) {
  const { c } = useTheme();
  if (selected !== undefined) {
    return (
      <View style={styles.tick}>{selected && <Icon name="check" size={20} color={c.accentText} />}</View>
    );
  }
  if (toggle) return <SwitchMark value={toggle.value} />;
  return (onPress || link) && <Icon name="chevronRight" size={18} color={c.faint} />;
}

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 20,
    paddingVertical: 8,
  },
  disabled: { opacity: 0.5 },
  icon: { width: 22 },
  // What stands at the right goes below in large text, before the words beside it would break.
  sides: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 6 },
  texts: { flexGrow: 1, maxWidth: '100%', gap: 2 },
  // In large text, the value goes below the label.
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 14,
  },
  tick: { width: 20 },
});
