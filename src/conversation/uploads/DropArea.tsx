/*
 * Watches an invisible layer over a chat for incoming files, shows a hint while something hovers
 * there, and passes the files to the chat's tray.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { watchIncomingFiles } from '@/platform/incomingFiles';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';
import { addFiles, fileKind } from './uploads';

/** Lies over the chat that it stands in, and takes files that are dropped or pasted there. */
export function DropArea({ chatId }: { chatId: string }) {
  const { c } = useTheme();
  const area = useRef<View>(null);
  const [isOver, setOver] = useState(false);
  // Returns what `watchIncomingFiles` gives back, as the effect's cleanup. Another `chatId` starts
  // the watch anew, or files would go to the former chat.
  useEffect(
    () =>
      watchIncomingFiles(area, {
        onHover: setOver,
        // `type` only serves to find the kind and isn't passed on.
        onFiles: (files) =>
          addFiles(
            chatId,
            files.map(({ type, ...file }) => ({ ...file, kind: fileKind(file.name, type) })),
          ),
      }),
    [chatId],
  );
  // The outer view stays when there's no hint, because the watch needs its ref.
  return (
    <View ref={area} pointerEvents="none" style={styles.area}>
      {isOver && (
        <View style={[styles.hint, { backgroundColor: c.accentSoft, borderColor: c.accent }]}>
          <Icon name="attach" size={28} color={c.accentText} />
          <Text weight="bold" tone="accent">
            Drop to add
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { position: 'absolute', inset: 0 },
  hint: {
    flex: 1,
    margin: 12,
    borderRadius: 20,
    borderWidth: 2,
    borderStyle: 'dashed',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    opacity: 0.94,
  },
});
