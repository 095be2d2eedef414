/*
 * Draws a row of square tiles, one for each file in a chat's tray, with a button to remove it. The
 * state of a tile follows from its item alone: an error covers it, neither error nor attachment
 * means that it's uploading, and an attachment means that it's done. How far an upload is comes
 * from a store of its own, read only by the bar. Removing goes through `removeFile`, which also
 * stops a running upload.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { UploadItem } from '@/core/stores/writing';
import { imageSource } from '@/messages/attachments/sources';
import { keepFocus } from '@/platform/buttons';
import { Picture } from '@/platform/Picture';
import { fileTypeLabel, formatSize } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { isUploading, removeFile, useProgress } from './uploads';

type Props = { chatId: string; items: readonly UploadItem[] };

/** Over the field: the files that the next message takes along. */
export function UploadTray({ chatId, items }: Props) {
  // An empty tray takes no room at all, not even the padding of the strip.
  if (items.length === 0) return null;
  // Taps persist, so that a press on a tile's button counts at once and doesn't just close the
  // keyboard.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      role="list"
      accessibilityLabel="Photos and files to send"
      style={styles.strip}
      contentContainerStyle={styles.tiles}
    >
      {items.map((item) => (
        <Tile key={item.key} chatId={chatId} item={item} />
      ))}
    </ScrollView>
  );
}

function Tile({ chatId, item }: { chatId: string; item: UploadItem }) {
  const { c } = useTheme();
  // An upload that broke off has an error too, until `resumeUploads` clears it; then the bar takes
  // the place of the message.
  const { name, error } = item;
  // The tile is read out as one image, so the button stands beside it, not inside, where a screen
  // reader couldn't reach it.
  return (
    <View role="listitem">
      <View
        accessible
        role="img"
        accessibilityLabel={error ? `${name}. ${error}` : isUploading(item) ? `${name}, uploading` : name}
        style={[styles.tile, { backgroundColor: c.surface2 }]}
      >
        <Content chatId={chatId} item={item} />
        {error && (
          <View style={[styles.failed, { borderColor: c.danger }]}>
            <Text
              size={11}
              weight="medium"
              numberOfLines={3}
              maxFontSizeMultiplier={1.2}
              style={styles.error}
            >
              {error}
            </Text>
          </View>
        )}
        {isUploading(item) && <Progress of={item.key} />}
      </View>
      <Pressable
        {...keepFocus}
        accessibilityRole="button"
        accessibilityLabel={`Remove ${name}`}
        hitSlop={6}
        onPress={() => removeFile(chatId, item.key)}
        style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
      >
        <Icon name="close" size={12} strokeWidth={3} color="#FFFFFF" />
      </Pressable>
    </View>
  );
}

type ContentProps = { chatId: string; item: UploadItem };

function Content({ chatId, item: { kind, uri, name, size, attachment } }: ContentProps) {
  const { c } = useTheme();
  /** The picked file is gone after a restart, and not every photo can be drawn here. The server may know better. */
  const [from, setFrom] = useState<'file' | 'server' | 'nowhere'>('file');
  // Each failed attempt to draw moves `from` one step on, from the file to the server to nowhere,
  // so a broken picture isn't tried in a circle.
  if (kind === 'image' && from === 'file') {
    return <Picture source={{ uri }} style={styles.photo} onError={() => setFrom('server')} />;
  }
  // If the file can't be drawn before the upload is done, there's no attachment yet and the plain
  // tile below is shown. `from` stays at “server”, so the preview appears as soon as the
  // attachment arrives.
  if (kind === 'image' && from === 'server' && attachment) {
    const source = imageSource(chatId, attachment, 'preview');
    return <Picture source={source} style={styles.photo} onError={() => setFrom('nowhere')} />;
  }
  // A video isn't drawn from its file: it gets a sign and its size, or the word “Video” when the
  // size is unknown.
  if (kind === 'video') {
    return (
      <View style={[styles.content, styles.video]}>
        <Icon name="play" size={24} color="#FFFFFF" />
        <Text size={11} maxFontSizeMultiplier={1.2} style={styles.onDark}>
          {size === null ? 'Video' : formatSize(size)}
        </Text>
      </View>
    );
  }
  // The end of the line for photos that can't be drawn, too, which then show their type and name.
  return (
    <View style={styles.content}>
      <Icon name="file" size={24} color={c.ink2} />
      <Text size={11} weight="bold" tone="ink2" maxFontSizeMultiplier={1.2}>
        {fileTypeLabel(name)}
      </Text>
      <Text size={11} tone="muted" numberOfLines={1} maxFontSizeMultiplier={1.2}>
        {name}
      </Text>
    </View>
  );
}

function Progress({ of: key }: { of: string }) {
  const { c } = useTheme();
  // Picks out a single number, so a step in another file's upload doesn't draw this bar again.
  // Before the first step there's no entry, which counts as 0.
  const percent = useProgress((s) => s[key] ?? 0);
  return (
    <View style={styles.track}>
      <View style={[styles.done, { width: `${percent}%`, backgroundColor: c.accent }]} />
    </View>
  );
}

/**
 * Shared by the tile and what fills it: the photo has to be as large as the tile, and the frame of
 * a failed one has to follow its corners.
 */
const SIZE = 76;
const RADIUS = 14;

const styles = StyleSheet.create({
  // Above a keyboard there may be no room for it: the field comes first.
  strip: { flexGrow: 0, flexShrink: 1 },
  tiles: { gap: 8, paddingHorizontal: 12, paddingVertical: 2 },
  tile: { width: SIZE, height: SIZE, borderRadius: RADIUS, overflow: 'hidden' },
  photo: { width: SIZE, height: SIZE },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 2, paddingHorizontal: 6 },
  video: { backgroundColor: '#2A1F1A' },
  onDark: { color: '#FFFFFF' },
  failed: {
    position: 'absolute',
    inset: 0,
    borderWidth: 2,
    borderRadius: RADIUS,
    justifyContent: 'flex-end',
    padding: 6,
    backgroundColor: 'rgba(20,12,8,0.78)',
  },
  error: { color: '#FFFFFF', lineHeight: 14 },
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 4,
    backgroundColor: 'rgba(0,0,0,0.35)',
  },
  done: { height: 4 },
  remove: {
    position: 'absolute',
    top: 4,
    right: 4,
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(20,12,8,0.72)',
  },
  pressed: { opacity: 0.7 },
});
