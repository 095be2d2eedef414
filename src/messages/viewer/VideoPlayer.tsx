/*
 * Plays a video in a layer over the window, with its poster dimmed behind it until it plays. A
 * file kept on the device comes first; if that fails, it is forgotten and the server's stream
 * takes over without a message. Only a failure of the stream reaches the state as failed, which
 * takes the video away and offers another try. Setting the state back to loading then mounts a new
 * Video.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { StripOnTop } from '@/calls/CallStrip';
import { useCall } from '@/calls/engine/useCall';
import { useFreeTop } from '@/calls/freeTop';
import { pauseVoice } from '@/core/device/voiceNotes';
import { forgetLocalFile, localFileOf } from '@/core/localFiles';
import { Picture } from '@/platform/Picture';
import { SystemBars } from '@/platform/SystemBars';
import { Video } from '@/platform/Video';
import type { VideoState } from '@/platform/videoProps';
import { unturned } from '@/rules';
import { Button, IconButton, Spinner, Text } from '@/ui/controls';
import { Layer } from '@/ui/layers';
import { posterSource, streamSource } from '../attachments/sources';
import type { VideoToView } from './viewing';

type Props = VideoToView & { onClose: () => void };

/** Plays one video over the whole window, from its beginning. */
export function VideoPlayer({ conversationId, attachment, onClose }: Props) {
  const top = useFreeTop();
  // Starts as loading, so the spinner and the poster are there before the first report from Video.
  const [state, setState] = useState<VideoState>('loading');
  // Worked out once and kept, so drawing again hands Video the same stream source.
  const [stream] = useState(() => streamSource(conversationId, attachment, 'video'));
  // Undefined when no local file is known. It is also the key of Video, so dropping it mounts a
  // fresh one with the stream instead of changing the source of the one that failed.
  const [file, setFile] = useState(() => localFileOf(attachment.id));
  const changed = (now: VideoState) => {
    // Everything but the failure of a local file goes straight into the state. With a file the
    // state stays as it was, usually loading, so the spinner goes on while the stream starts. The
    // stream can't come back here to be retried by itself, because file is undefined by then.
    if (now !== 'failed' || file === undefined) return setState(now);
    // This device has cleared it away.
    forgetLocalFile(attachment.id);
    // Forgetting alone would help just the next opening; this line makes the player on the screen
    // switch over.
    setFile(undefined);
  };
  // Once, when the player opens, and not again when the video changes state or is tried again.
  useEffect(pauseVoice, []);
  // Reduced to a boolean, so other changes in the call store don't draw the player again. While it
  // is true, Video is hushed.
  const rings = useCall((s) => s.incoming !== null);
  return (
    <Layer level="dialogs" modal label={`Video ${attachment.name}`} onBack={onClose}>
      <Animated.View entering={FadeIn} role="dialog" aria-label="Video" style={styles.screen}>
        <SystemBars ink="light" />
        {state !== 'playing' && (
          <Picture source={posterSource(conversationId, attachment)} fit="contain" style={styles.dimmed} />
        )}
        {state !== 'failed' && (
          <Video
            key={file}
            source={file === undefined ? stream : { uri: file }}
            onState={changed}
            hushed={rings}
            style={StyleSheet.absoluteFill}
          />
        )}
        {state === 'loading' && <Spinner color="#FFFFFF" />}
        {state === 'failed' && (
          <View style={styles.failed}>
            <Text style={styles.white}>This video can't be played.</Text>
            <Button compact kind="secondary" label="Try again" onPress={() => setState('loading')} />
          </View>
        )}
        <IconButton
          name="close"
          label="Close video"
          color="#FFFFFF"
          box={44}
          onPress={onClose}
          style={[styles.close, { top: top + 8 }]}
        />
        <Text
          weight="bold"
          size={14}
          numberOfLines={1}
          style={[styles.white, styles.name, { top: top + 18 }]}
        >
          {unturned(attachment.name)}
        </Text>
        <View style={styles.strip}>
          <StripOnTop />
        </View>
      </Animated.View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000', alignItems: 'center', justifyContent: 'center' },
  dimmed: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, opacity: 0.4 },
  failed: { alignItems: 'center', gap: 16, padding: 24 },
  white: { color: '#FFFFFF' },
  close: { position: 'absolute', left: 12, borderRadius: 22, backgroundColor: 'rgba(0,0,0,0.5)' },
  strip: { position: 'absolute', top: 0, left: 0, right: 0 },
  name: { position: 'absolute', left: 70, right: 16, pointerEvents: 'none' },
});
