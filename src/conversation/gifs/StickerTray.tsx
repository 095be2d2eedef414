/*
 * Shows my stickers in a grid whose first tile makes a new one from a photo. Picking hands the
 * sticker to the caller, while making and deleting go through makeSticker and removeSticker, which
 * also change the list that useStickers reads. What is held here is only passing state: whether
 * one is being made, why the last try failed, and which stickers are hidden because they are being
 * deleted.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import type { Sticker } from '@/core/records';
import { onRightClick } from '@/platform/buttons';
import { Picture } from '@/platform/Picture';
import { Spinner, Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { NotLoaded } from '@/ui/NotLoaded';
import { confirm, inform } from '@/ui/overlays';
import { develop } from '@/ui/photos/develop';
import { pickChatMedia } from '@/ui/photos/pickPhotos';
import { authImage } from '@/ui/pictures';
import { Settled } from '@/ui/Settled';
import { useTheme } from '@/ui/theme';
import { makeSticker, removeSticker, useStickers } from './stickers';
import { TileGrid } from './TileGrid';

/** My stickers, and how one is made from a photo. */
export function StickerTray({ onPick }: { onPick: (sticker: Sticker) => void }) {
  // Without an answer the list is empty, so the tile for making one stands there from the start.
  const { data = [], problem, reload } = useStickers();
  const [busy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState('');
  // Ids hidden from the moment deletion is agreed to. They go back on view only if the server
  // doesn't delete them.
  const [removed, setRemoved] = useState<string[]>([]);

  const make = async () => {
    const picked = await pickChatMedia('library', 1);
    // The picker may also answer with a string or with nothing. Neither holds a photo, so making
    // one ends there without a message.
    const photo = typeof picked === 'string' ? undefined : picked?.[0];
    if (!photo) return;
    // The picker offers chat media, videos included, so they have to be turned down here.
    if (photo.video) return setRefusal('Pick a photo, not a video.');
    // Set only once there is a photo, so looking through the library and leaving it again never
    // shows the tile as busy.
    setBusy(true);
    setRefusal('');
    // The photo is developed first, and makeSticker gets the file that comes out. It frees that
    // file whether or not it succeeds, so the file can't be used after this line.
    const result = await makeSticker(await develop(photo));
    setBusy(false);
    if (!result.ok) setRefusal(result.message);
  };

  const remove = async ({ id }: Sticker) => {
    const agreed = await confirm({
      title: 'Delete this sticker?',
      message: 'It stays in chats you already sent it to.',
      confirmLabel: 'Delete',
      danger: true,
    });
    if (!agreed) return;
    // Hides the sticker before the server has answered, so the grid responds at once.
    setRemoved((ids) => [...ids, id]);
    const result = await removeSticker(id);
    if (result.ok) return;
    // Filters the latest list rather than an earlier copy, as another sticker may have been hidden
    // during the wait. Only this id comes back.
    setRemoved((ids) => ids.filter((other) => other !== id));
    await inform("Couldn't delete it", result.message);
  };

  // Data may still hold a sticker that is being deleted, so the hidden ones are left out at each
  // render.
  const stickers = data.filter(({ id }) => !removed.includes(id));
  return (
    <Settled at={stickers.length} style={styles.fill}>
      <TileGrid
        columns={3}
        ratio={1}
        items={['make' as const, ...stickers]}
        keyOf={(item) => (item === 'make' ? item : item.id)}
        renderTile={(item) =>
          item === 'make' ? (
            <MakeTile busy={busy} onPress={make} />
          ) : (
            <StickerTile sticker={item} onPress={() => onPick(item)} onLongPress={() => remove(item)} />
          )
        }
        header={
          <View style={styles.header}>
            <Text size={13} tone="muted">
              Turn any photo into a sticker: Quivel cuts out what's in front. Hold a sticker to delete it.
            </Text>
            {refusal !== '' && (
              <Text size={14} tone="danger" accessibilityLiveRegion="polite">
                {refusal}
              </Text>
            )}
          </View>
        }
        footer={problem ? <NotLoaded text={problem.message} onTryAgain={reload} /> : undefined}
      />
    </Settled>
  );
}

/**
 * Disabled while busy, so a second press can't start another sticker before the first is done. The
 * words and the spinner change together with it.
 */
function MakeTile({ busy, onPress }: { busy: boolean; onPress: () => void }) {
  const { c } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="Make a sticker"
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        styles.make,
        { backgroundColor: c.accentSoft, borderColor: c.accent },
        pressed && styles.pressed,
      ]}
    >
      {busy ? <Spinner /> : <Icon name="plus" color={c.accentText} />}
      <Text size={12} weight="bold" style={styles.caption}>
        {busy ? 'Cutting it out…' : 'Make a sticker'}
      </Text>
    </Pressable>
  );
}

type TileProps = { sticker: Sticker; onPress: () => void; onLongPress: () => void };

/**
 * A right click does the same as holding, for those who use a mouse. The label is the same for
 * each sticker, as only the id is read here.
 */
function StickerTile({ sticker: { id }, onPress, onLongPress }: TileProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="Send sticker"
      onPress={onPress}
      onLongPress={onLongPress}
      {...onRightClick(onLongPress)}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <Picture
        source={authImage(api.stickerImagePath(id), `st-${id}`)}
        fit="contain"
        fadeMs={150}
        style={styles.picture}
      />
    </Pressable>
  );
}

/**
 * The tile for making one adds its dashed border and centring to the same base style as the
 * stickers, so all share one shape.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { gap: 8, paddingTop: 4, paddingBottom: 12 },
  tile: { flex: 1, borderRadius: 16 },
  pressed: { opacity: 0.7 },
  make: { borderWidth: 1.5, borderStyle: 'dashed', alignItems: 'center', justifyContent: 'center', gap: 6 },
  caption: { textAlign: 'center', paddingHorizontal: 6 },
  picture: { flex: 1 },
});
