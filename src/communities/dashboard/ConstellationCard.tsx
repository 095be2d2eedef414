/*
 * Draws one constellation as a card that can be pressed, from the record it is given, keeping no
 * state of its own. The unread and mention counts steer its look: either one brightens the border
 * and the light behind the stars and makes CornerBadge draw something. A tap enters the
 * constellation, while a long press, a right click and the accessibility action lead to the same
 * menu. The voice and mention lines appear only when the record has something for them.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ConstellationCard as Card } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { onRightClick } from '@/platform/buttons';
import { hexA, roleNight, shortCount } from '@/rules';
import { voiceLine } from '@/rules/nebulas';
import { Text } from '@/ui/controls';
import { useWide } from '@/ui/layout';
import { ConstellationIcon } from '@/ui/night/ConstellationIcon';
import { SpeakerGlyph, StarGlyph } from '@/ui/night/glyphs';
import { Live } from '@/ui/night/Live';
import { MemberLine } from '@/ui/night/MemberLine';
import { N, themeOf } from '@/ui/night/palette';
import { StarChart } from '@/ui/night/StarChart';
import { enter } from '../joining/useWaysIn';
import { cardLabel } from './cardLabel';
import { cardMenu } from './cardMenu';
import { StarLight } from './StarLight';

/**
 * Spread into StarChart as its width and height. The narrow size is the one that also gets
 * belowName.
 */
const CHART = { width: 104, height: 52 };
const WIDE_CHART = { width: 210, height: 112 };

/** One of my constellations: its stars, what is new, and who is talking. */
export function ConstellationCard({ card }: { card: Card }) {
  const { id, name, color, sky, voice, lastMention, mentionCount } = card;
  const { accent } = themeOf(color);
  // Mentions count even where unreadCount is 0. This is the same condition under which CornerBadge
  // draws, so the name gets its besideBadge padding exactly when there is a badge to keep clear
  // of.
  const hasNews = card.unreadCount > 0 || mentionCount > 0;
  const role = roleNight(card.role.color, card.role.owner);
  const wide = useWide();
  // Dividing the width by the font scale tells how much room the text really has. A window 390
  // wide at scale 1.2 gives 325 and keeps the chart; at 1.3 it gives 300, under the limit of 320,
  // and the chart is left out.
  const { width, fontScale } = useWindowDimensions();
  // Only the id goes along: cardMenu looks the card up in the store when it opens, so the menu
  // doesn't depend on the counts this render had.
  const openMenu = () => cardMenu(id);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={cardLabel(card)}
      accessibilityHint="Hold for more"
      accessibilityActions={[{ name: 'longpress', label: 'More options' }]}
      onAccessibilityAction={openMenu}
      delayLongPress={380}
      onPress={() => enter(id)}
      onLongPress={openMenu}
      {...onRightClick(openMenu)}
      style={({ pressed }) => [
        styles.card,
        { borderColor: hexA(accent, hasNews ? 0.6 : 0.22) },
        pressed && styles.pressed,
      ]}
    >
      <StarLight color={accent} strong={hasNews} />
      {/* Large text needs its room. */}
      {width / fontScale >= 320 && (
        <View style={[styles.stars, !wide && styles.belowName]}>
          <StarChart id={id} sky={sky} color={accent} {...(wide ? WIDE_CHART : CHART)} />
        </View>
      )}
      <CornerBadge card={card} />
      <View style={styles.head}>
        <ConstellationIcon c={card} size={54} border={accent} />
        <View style={styles.names}>
          <Text display size={20} weight="bold" numberOfLines={1} style={hasNews && styles.besideBadge}>
            {name}
          </Text>
          <MemberLine members={card.memberCount} online={card.onlineCount} />
          <View style={[styles.role, { backgroundColor: role.badgeBg }]}>
            <Text size={12} weight="bold" numberOfLines={1} style={{ color: role.text }}>
              {card.role.owner ? 'Owner' : card.role.name}
            </Text>
          </View>
        </View>
      </View>
      {voice && (
        <View style={styles.line}>
          <SpeakerGlyph size={16} color={N.greenText} waves={2} />
          <Text size={14} numberOfLines={1} tone="ink2" style={styles.words}>
            {voiceLine(voice.people, voice.nebulaName, voice.total)}
          </Text>
          {voice.live && <Live />}
        </View>
      )}
      {lastMention && mentionCount > 0 && (
        <View style={styles.line}>
          <StarGlyph size={15} color={N.violetText} />
          <Text size={14} numberOfLines={1} tone="ink2" style={styles.words}>
            {`${firstNameOf(lastMention.by)} mentioned you in ${lastMention.nebulaName}`}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

function CornerBadge({ card: { mentionCount, unreadCount, color } }: { card: Card }) {
  const { badge, badgeText } = themeOf(color);
  if (mentionCount === 0 && unreadCount === 0) return null;
  // The colours follow the same choice as the words below. A mention has fixed violet tones,
  // whatever the constellation's colour, and plain unread takes the badge colours of its theme.
  // Change both conditions together.
  const [fill, ink] = mentionCount > 0 ? [N.violet, N.violetInk] : [badge, badgeText];
  return (
    <View style={[styles.badge, { backgroundColor: fill }]}>
      <Text size={12} weight="bold" style={{ color: ink }}>
        {mentionCount > 0 ? '@you' : `${shortCount(unreadCount)} new`}
      </Text>
    </View>
  );
}

/**
 * The stars and the badge are placed absolutely, so they take no part in the column and its gap,
 * and overflow cuts the chart and the light to the rounded corners. The 64 in besideBadge keeps a
 * long name from running beneath the badge, so it has to grow if the badge gets wider.
 */
const styles = StyleSheet.create({
  card: {
    marginBottom: 14,
    padding: 16,
    gap: 10,
    borderRadius: 24,
    borderWidth: 1,
    backgroundColor: N.card,
    overflow: 'hidden',
  },
  pressed: { transform: [{ scale: 0.985 }] },
  stars: { position: 'absolute', top: 0, right: 0 },
  // There a long name takes the whole width.
  belowName: { top: 44 },
  badge: {
    position: 'absolute',
    top: 12,
    right: 12,
    paddingHorizontal: 9,
    paddingVertical: 2,
    borderRadius: 11,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  names: { flex: 1, minWidth: 0, alignItems: 'flex-start', gap: 2 },
  besideBadge: { paddingRight: 64 },
  role: { maxWidth: '100%', marginTop: 4, paddingHorizontal: 9, paddingVertical: 2, borderRadius: 11 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  words: { flex: 1 },
});
