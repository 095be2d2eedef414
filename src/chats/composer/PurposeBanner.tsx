import { StyleSheet, View } from 'react-native';
import type { Message } from '@/core/records';
import { keepFocus } from '@/platform/keepFocus';
import { quoteSummary } from '@/rules';
import { IconButton, Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

type Props = { icon: IconName; title: string; text: string; cancelLabel: string; onCancel: () => void };

/** Over the field: which message is being answered or edited. */
export function PurposeBanner({ icon, title, text, cancelLabel, onCancel }: Props) {
  const { c } = useTheme();
  return (
    <View style={styles.banner}>
      <Icon name={icon} size={20} color={c.accentText} />
      <View style={[styles.lines, { borderColor: c.accent }]}>
        <Text weight="bold" size={13} tone="accent" numberOfLines={1}>
          {title}
        </Text>
        <Text tone="muted" size={14} numberOfLines={1}>
          {text}
        </Text>
      </View>
      <IconButton {...keepFocus} name="close" label={cancelLabel} box={44} size={18} onPress={onCancel} />
    </View>
  );
}

/** What a reply answers, in one line. */
export function quoteLine({ attachments, body }: Message): string {
  const [first] = attachments;
  const summary = first ? quoteSummary({ ...first, count: attachments.length }) : '';
  return [summary, body].filter(Boolean).join(' · ');
}

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 14, paddingRight: 6 },
  lines: { flex: 1, minWidth: 0, borderLeftWidth: 3, paddingLeft: 10 },
});
