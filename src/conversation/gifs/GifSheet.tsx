/*
 * Puts two tabs over one place, where either the GIF search or my own stickers stand. Only the
 * chosen one is mounted, so whatever must outlast a change of tabs is held here. Both hand their
 * pick to the same onPick, wrapped as { gif } or { sticker } so that the caller can tell them
 * apart.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';
import type { GifOrSticker } from '../plusMenu/sheets';
import { GifSearch } from './GifSearch';
import { StickerTray } from './StickerTray';

/**
 * The const assertion keeps the ids as literals, from which the state below takes its type: an id
 * that isn't in this list won't compile.
 */
const TABS = [
  { id: 'gifs', name: 'GIFs' },
  { id: 'stickers', name: 'My stickers' },
] as const;

/** What stands in the sheet of GIFs and stickers. */
export function GifSheet({ onPick }: { onPick: (chosen: GifOrSticker) => void }) {
  const { c } = useTheme();
  const bottom = useSheetFoot();
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('gifs');
  // Kept here because GifSearch unmounts when the stickers are shown. Coming back finds the same
  // search in the field.
  const [text, setText] = useState('');
  return (
    <View style={[styles.fill, { paddingBottom: bottom }]}>
      <View accessibilityRole="tablist" style={[styles.tabs, { backgroundColor: c.surface }]}>
        {TABS.map(({ id, name }) => (
          <Pressable
            key={id}
            accessibilityRole="tab"
            aria-selected={id === tab}
            onPress={() => setTab(id)}
            style={[styles.tab, id === tab && [styles.raised, { backgroundColor: c.sheet }]]}
          >
            <Text size={14} weight={id === tab ? 'bold' : 'medium'} tone={id === tab ? 'ink' : 'muted'}>
              {name}
            </Text>
          </Pressable>
        ))}
      </View>
      {tab === 'gifs' ? (
        <GifSearch text={text} onText={setText} onPick={(gif) => onPick({ gif })} />
      ) : (
        <StickerTray onPick={(sticker) => onPick({ sticker })} />
      )}
    </View>
  );
}

/**
 * Each tab has flex 1, so both are equally wide whatever their names.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  tabs: { flexDirection: 'row', marginHorizontal: 16, marginBottom: 12, padding: 4, borderRadius: 14 },
  tab: { flex: 1, minHeight: 40, borderRadius: 11, alignItems: 'center', justifyContent: 'center' },
  raised: { boxShadow: '0 1px 3px rgba(0,0,0,0.16)' },
});
