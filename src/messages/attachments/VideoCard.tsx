/*
 * Draws a video as its poster with a play disc and its length, and hands the attachment to the
 * viewer when pressed. Nothing of the video itself is fetched here, only the still picture. The
 * frame comes from the stored dimensions, so the row keeps its height while the poster loads.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Picture } from '@/platform/Picture';
import { voiceTime } from '@/rules';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { LONG_PRESS_MS } from '../longPress';
import { openVideo } from '../viewer/viewing';
import type { AttachmentProps } from './attachmentProps';
import { videoFrame } from './sizes';
import { posterSource } from './sources';

/** A still of the video. The player opens above everything, and is loaded with its first video. */
export function VideoCard({ conversationId, attachment, onLongPress }: AttachmentProps) {
  // 1920 × 1080 becomes 240 × 135, and a video without a size gets the same 16:9. Width and ratio
  // are set rather than width and height, so a card narrowed by maxWidth isn't distorted.
  const { width, height } = videoFrame(attachment);
  // An attachment without video details counts as 0 ms long.
  const length = voiceTime(attachment.video?.durationMs ?? 0);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Video, ${length}. Play`}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={onLongPress}
      onPress={() => openVideo({ conversationId, attachment })}
      style={[styles.card, { width, aspectRatio: width / height }]}
    >
      <Picture source={posterSource(conversationId, attachment)} fadeMs={150} style={styles.poster} />
      <View style={styles.disc}>
        <Icon name="play" size={24} color="#FFFFFF" />
      </View>
      <Text size={12} weight="medium" style={styles.length}>
        {length}
      </Text>
    </Pressable>
  );
}

/**
 * The poster lies absolutely and comes first, so the disc, centred by the card, and the length are
 * drawn over it. The card's dark ground shows until the poster has faded in.
 */
const styles = StyleSheet.create({
  card: {
    maxWidth: '100%',
    borderRadius: 14,
    overflow: 'hidden',
    backgroundColor: '#16110F',
    alignItems: 'center',
    justifyContent: 'center',
  },
  poster: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  disc: {
    width: 52,
    height: 52,
    borderRadius: 26,
    borderWidth: 2,
    borderColor: '#FFFFFF',
    backgroundColor: 'rgba(0,0,0,0.55)',
    alignItems: 'center',
    justifyContent: 'center',
  },
  length: {
    position: 'absolute',
    right: 8,
    bottom: 8,
    overflow: 'hidden',
    borderRadius: 9,
    paddingHorizontal: 7,
    paddingVertical: 2,
    color: '#FFFFFF',
    backgroundColor: 'rgba(0,0,0,0.6)',
    fontVariant: ['tabular-nums'],
  },
});
