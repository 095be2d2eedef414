/*
 * Draws a file as a row of type tile, name, size and icon, and fetches it when pressed. The
 * cleaned name is used for whatever is read or read out, while shareFile gets the attachment as it
 * came. While a fetch runs, the press handler is taken away and a clock stands for the download
 * icon, so a second tap starts nothing; holding still opens the message's actions.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { fileTypeLabel, formatSize, unturned } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { useBusy } from '@/ui/useBusy';
import { washOnMine } from '../bubbleLook';
import { LONG_PRESS_MS } from '../longPress';
import type { AttachmentProps } from './attachmentProps';
import { shareFile } from './downloads';
import { WIDTH } from './sizes';

export function FileCard({ conversationId, attachment, mine, onLongPress }: AttachmentProps) {
  const { c } = useTheme();
  // No failure is handled here: shareFile tells of one itself.
  const { busy, run } = useBusy();
  const { size } = attachment;
  // Takes out characters that turn the writing direction. With U+202E after "sea", the name
  // "seagnp.exe" would be drawn as "seaexe.png" and pass for a picture.
  const name = unturned(attachment.name);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`File ${name}, ${formatSize(size)}. Download`}
      aria-busy={busy}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={onLongPress}
      onPress={busy ? undefined : () => run(() => shareFile(conversationId, attachment))}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={[styles.tile, { backgroundColor: mine ? washOnMine(c, 0.32) : c.surface2 }]}>
        <Icon name="file" size={22} color={mine ? c.meInk : c.accentText} />
      </View>
      <View style={styles.texts}>
        <Text
          weight="medium"
          size={15}
          numberOfLines={1}
          // "Take 2.wav" and "Take 3.wav" of one song differ in their ends.
          ellipsizeMode="middle"
          style={{ color: mine ? c.meInk : c.ink }}
        >
          {name}
        </Text>
        <Text size={13} numberOfLines={1} style={{ color: mine ? c.meInk : c.muted }}>
          {`${fileTypeLabel(name)} · ${formatSize(size)}`}
        </Text>
      </View>
      <Icon name={busy ? 'clock' : 'download'} size={20} color={mine ? c.meInk : c.muted} />
    </Pressable>
  );
}

/**
 * The texts take what room is left, so a long name is shortened instead of pushing the icon out.
 */
const styles = StyleSheet.create({
  card: {
    width: WIDTH,
    maxWidth: '100%',
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingRight: 6,
  },
  pressed: { opacity: 0.7 },
  tile: { width: 40, height: 40, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
});
