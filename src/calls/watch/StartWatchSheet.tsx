/*
 * Takes a pasted link, shows what it leads to and asks for that video to be started in the call.
 * Each change of the text is read again into a link, which feeds the preview, the field's error
 * and whether the button can be pressed. Starting closes the sheet on success, and on failure
 * leaves it open with the message under the field. The same sheet serves for replacing a video
 * that already plays, with other words and without the choice of who controls it.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { WatchState } from '@/core/records';
import { Picture } from '@/platform/Picture';
import { hasTouchScreen } from '@/platform/touchScreen';
import { WATCH_SITE_NAMES, type WatchLink, watchLinkFrom } from '@/rules';
import { VIDEO_PICTURES_URL } from '@/rules/hosts';
import { BottomSheet } from '@/ui/BottomSheet';
import { Button, Field, Text } from '@/ui/controls';
import { useSheetFoot } from '@/ui/sheetFoot';
import { useTheme } from '@/ui/theme';
import { ControlChoice } from './ControlChoice';
import { useVideoPreview } from './useVideoPreview';
import { startWatching } from './watchStore';

const LONGEST_LINK = 500;

type Props = {
  /** A video plays: this one takes its place. */
  changing: boolean;
  onClose: () => void;
};

/** Starts a video for everybody in the call. */
export function StartWatchSheet({ changing: playsNow, onClose }: Props) {
  const [text, setText] = useState('');
  const [control, setControl] = useState<WatchState['control']>('everyone');
  // The message of the last failed start. It comes before the lookup's problem and the hint about
  // unknown links, and goes with the next change of the text.
  const [problem, setProblem] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  // The video that it starts plays before it has closed.
  const [changing, setChanging] = useState(playsNow);
  // Follows the prop except during a start. Otherwise the title, the button and the choice of
  // control would switch to their "change" form as soon as the new video plays. Setting state
  // while rendering is fine here, since the condition is false again on the next pass.
  if (!busy && changing !== playsNow) setChanging(playsNow);
  const bottom = useSheetFoot();
  const link = watchLinkFrom(text);
  const lookup = useVideoPreview(text, link);
  const title = changing ? 'Change the video' : 'Watch together';
  // Blank text gives an empty string and a good link gives false; the field's error turns both
  // into null.
  const unknown = text.trim() && !link && 'Paste a link from YouTube, Twitch, Kick, Vimeo or Dailymotion.';

  async function start() {
    // The keyboard's submit key comes here too, past the button's disabled state, so a missing
    // link and a second start are stopped here as well.
    if (!link || busy) return;
    setBusy(true);
    // The choice of control is hidden while changing, so what was picked in it is not sent then.
    const result = await startWatching(text.trim(), changing ? 'everyone' : control);
    // Busy stays true on this path, which keeps the words unchanged while the sheet closes.
    if (result.ok) return onClose();
    setBusy(false);
    setProblem(result.message);
  }

  return (
    <BottomSheet unsaved={text !== ''} label={title} onClose={onClose}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.content}
      >
        <Text size={24} display accessibilityRole="header">
          {title}
        </Text>
        <Text tone="muted">
          Everyone in this call sees the same video at the same moment. Works with YouTube, Twitch, Kick,
          Vimeo and Dailymotion.
        </Text>
        <Field
          label="Video link"
          placeholder="https://youtu.be/…"
          value={text}
          onChangeText={(next) => {
            setText(next);
            setProblem(null);
          }}
          error={problem || lookup.problem || unknown || null}
          autoCapitalize="none"
          autoCorrect={false}
          keyboardType="url"
          autoFocus={!hasTouchScreen}
          maxLength={LONGEST_LINK}
          onSubmitEditing={start}
        />
        {link && <Preview link={link} {...lookup} />}
        {!changing && <ControlChoice value={control} onChange={setControl} />}
        <Text size={13} tone="muted">
          Netflix, Disney+, Hulu, Max, Prime Video and other streaming services can't be kept in sync here.
          Share your screen with sound from the Quivel desktop app to watch them together.
        </Text>
      </ScrollView>
      <View style={[styles.foot, { paddingBottom: bottom + 16 }]}>
        <Button
          label={busy ? 'Starting…' : changing ? 'Watch this instead' : 'Start watching'}
          onPress={start}
          disabled={!link}
          busy={busy}
        />
      </View>
    </BottomSheet>
  );
}

type Looked = ReturnType<typeof useVideoPreview>;

/**
 * Has something to show at every stage: for a YouTube link without a preview, the site's name
 * followed by "video" stands as the title, and the site's name alone in place of the channel.
 */
function Preview({ link, isLooking, preview }: { link: WatchLink } & Looked) {
  const { c } = useTheme();
  const site = WATCH_SITE_NAMES[link.site];
  // The picture is shown only if its address lies under VIDEO_PICTURES_URL. The slash in that test
  // matters: without it, a longer host name that begins the same would pass too. Otherwise the
  // plain surface colour stays.
  const url = preview?.thumbnailUrl;
  return (
    <View style={styles.preview}>
      <View style={[styles.picture, { backgroundColor: c.surface }]}>
        {url?.startsWith(`${VIDEO_PICTURES_URL}/`) && <Thumbnail key={url} url={url} />}
      </View>
      <View style={styles.lines}>
        <Text weight="bold" numberOfLines={2}>
          {isLooking ? 'Looking it up…' : preview?.title || `${site} video`}
        </Text>
        <Text size={13} tone="muted" numberOfLines={1}>
          {preview?.channel || site}
          {link.live && ' · Live'}
        </Text>
      </View>
    </View>
  );
}

function Thumbnail({ url }: { url: string }) {
  // Keeps one source object over all renders, so that Picture isn't handed a new one with each
  // typed letter. The state ignores later values of url, which is why the parent keys this
  // component by it: a new address mounts a new one.
  const [source] = useState({ uri: url });
  return <Picture source={source} fit="cover" style={StyleSheet.absoluteFill} />;
}

const styles = StyleSheet.create({
  scroll: { flexShrink: 1 },
  content: { paddingHorizontal: 20, paddingTop: 20, paddingBottom: 4, gap: 16 },
  foot: { paddingHorizontal: 20, paddingTop: 12 },
  preview: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { width: 112, height: 63, borderRadius: 10, overflow: 'hidden' },
  lines: { flex: 1, gap: 2 },
});
