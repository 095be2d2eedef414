/*
 * Draws a message's link preview as a card: a coloured bar, the site's name or host, the title,
 * and a description and a picture if there are any. `pictureForm` turns the picture's stated size
 * into a small square beside the words or a banner above them. The address is checked once per
 * render, and whatever isn't http or https is still drawn but can't be pressed.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import type { LinkPreview, Message } from '@/core/records';
import { linkText } from '@/platform/buttons';
import { Picture } from '@/platform/Picture';
import { Text } from '@/ui/controls';
import { authImage } from '@/ui/pictures';
import { useTheme } from '@/ui/theme';
import { WIDTH } from './attachments/sizes';
import type { CardProps } from './cards';
import { LONG_PRESS_MS } from './longPress';

/** What the page behind a message's link says of itself. */
export function LinkCard({ message, mine, onLongPress }: CardProps) {
  const { c } = useTheme();
  const { linkPreview: preview } = message;
  const [isBroken, setBroken] = useState(false);
  // The hooks stand above this return, since React needs the same ones to run at every render.
  if (!preview) return null;
  const { url, title, siteName, description } = preview;
  const isWeb = /^https?:\/\//i.test(url);
  const host = hostOf(url);
  // Once a load has failed there is no form, so neither place below draws a picture and the words
  // take the whole card.
  const form = isBroken ? undefined : pictureForm(preview);
  const picture = form && (
    <Picture
      source={previewPicture(message)}
      fadeMs={150}
      onError={() => setBroken(true)}
      style={[{ backgroundColor: c.surface2 }, form === 'small' ? styles.small : form]}
    />
  );
  const ink = (color: string) => ({ color: mine ? c.meInk : color });
  return (
    <Pressable
      role="link"
      {...(isWeb && linkText(url))}
      accessibilityLabel={`${title}, ${siteName ?? host}. Open link`}
      disabled={!isWeb}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={onLongPress}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: mine ? c.quoteBg : c.bg },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.bar, { backgroundColor: mine ? c.meInk : c.accent }]} />
      {form !== 'small' && picture}
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text size={12} weight="bold" numberOfLines={1} style={ink(c.muted)}>
            {siteName || host}
          </Text>
          <Text size={14} weight="bold" numberOfLines={2} style={ink(c.accentText)}>
            {title}
          </Text>
          {description ? (
            <Text size={13} numberOfLines={2} style={ink(c.ink2)}>
              {description}
            </Text>
          ) : null}
        </View>
        {form === 'small' && picture}
      </View>
    </Pressable>
  );
}

/**
 * The path is built from the ids of the conversation and the message, not from the address in the
 * preview.
 */
export const previewPicture = ({ conversationId, id }: Message) =>
  authImage(api.previewImagePath(conversationId, id), `lp-${id}`);

/** Wide ones lie across the card. */
function pictureForm({ image }: LinkPreview) {
  if (!image) return undefined;
  const { width, height } = image;
  // Put as a negation so that a size of 0 by 0 comes out small instead of dividing by zero. 1200
  // by 630 is wide, as 1.3 × 630 = 819; 600 by 600 would need 780 and is small.
  if (!(height > 0 && width >= WIDE * height)) return 'small';
  // 1200 by 630 keeps its ratio of about 1.9, while 1000 by 100 is held at 6 instead of 10.
  return { width: '100%', aspectRatio: Math.min(width / height, NARROWEST) } as const;
}

function hostOf(url: string) {
  // Text that can't be parsed as a URL must not break the drawing of the message, so it gives an
  // empty host.
  try {
    return new URL(url).hostname.replace(/^www\./, '');
  } catch {
    return '';
  }
}

const WIDE = 1.3;
/** A banner of a few lines is still a picture. */
const NARROWEST = 6;

/**
 * Both the bar's width and the card's left padding, so that the banner and the words begin where
 * the bar ends.
 */
const BAR = 3;

const styles = StyleSheet.create({
  card: {
    width: WIDTH,
    maxWidth: '100%',
    marginTop: 6,
    marginBottom: 4,
    paddingLeft: BAR,
    borderRadius: 14,
    overflow: 'hidden',
  },
  // A border would bend with the corners.
  bar: { position: 'absolute', left: 0, top: 0, bottom: 0, width: BAR },
  pressed: { opacity: 0.7 },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 10, paddingVertical: 8 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  small: { width: 56, height: 56, borderRadius: 8 },
});
