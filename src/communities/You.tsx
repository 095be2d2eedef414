/*
 * Shows the signed-in user's profile, status and games, and rows that lead on to other screens.
 * Nothing is edited in place: user, constellations and status are read from three stores, and a
 * change made elsewhere comes back through them. The status pill opens a menu, and the settings
 * row leaves the night side, handing `openSettings` to the flight home.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { statusMenu } from '@/chats/statusMenu';
import { useSession } from '@/core/session';
import { useCx } from '@/core/stores/constellations';
import { useStore } from '@/core/stores/store';
import { GamesCard } from '@/friends/games/GamesCard';
import { openConstellations, openEditProfile, openSettings } from '@/navigation';
import { STATUS_LABEL } from '@/rules';
import { Text } from '@/ui/controls';
import { flyHome } from '@/ui/flight/flight';
import { Icon } from '@/ui/Icon';
import { BoxedIcon, Card, IconBox, Row } from '@/ui/night/Card';
import { Face } from '@/ui/night/Face';
import { GalaxyIcon } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { TabTitle } from '@/ui/TabTitle';
import { NightScreen } from './NightScreen';
import { VoiceBarRoom } from './voice/VoiceBar';

/** Who I am on the night side, and the way to what I can change of it. */
export function You() {
  const { top } = useSafeAreaInsets();
  const user = useSession((s) => s.user);
  const cards = useCx((s) => s.cards);
  // The hooks stand above this return because React needs the same ones in every render. Without a
  // user the whole screen is left out, its sky and tab bar too.
  if (!user) return null;
  // For the detail of the first row: 4 cards of which 1 is owned read "4 · you own 1", and with
  // none owned just "4".
  const owned = cards.filter(({ role }) => role.owner).length;
  return (
    <NightScreen tab="you">
      <ScrollView contentContainerStyle={[styles.column, { paddingTop: top + 16 }]}>
        <TabTitle title="You" />
        <Card style={styles.profile}>
          <Face me user={user} size={64} />
          <View style={styles.names}>
            <Text display size={20} numberOfLines={2}>
              {user.displayName}
            </Text>
            <Text size={14} numberOfLines={1} tone="muted">
              @{user.username}
            </Text>
            <StatusPill />
          </View>
        </Card>
        <GamesCard isMe userId={user.id} />
        <Card>
          <Row
            chevron
            icon={
              <IconBox>
                <GalaxyIcon size={18} />
              </IconBox>
            }
            label="Your constellations"
            detail={`${cards.length}${owned > 0 ? ` · you own ${owned}` : ''}`}
            onPress={openConstellations}
          />
          <Row chevron icon={<BoxedIcon name="pencil" />} label="Edit profile" onPress={openEditProfile} />
          <Row
            chevron
            last
            icon={<BoxedIcon name="gear" />}
            label="Quivel settings"
            sub="Theme, notifications, account"
            onPress={() => flyHome(openSettings)}
          />
        </Card>
        <Text size={13} tone="faint" style={styles.footnote}>
          Each constellation has its own notifications: open it, then Settings.
        </Text>
        <VoiceBarRoom />
      </ScrollView>
    </NightScreen>
  );
}

/**
 * Looked up by the status itself, so a new status needs a colour here as well as a word in
 * `STATUS_LABEL`.
 */
const DOTS = { online: N.online, away: N.away, dnd: N.red, invisible: N.edge2 };

/**
 * Shows the status as dot, word and own text, and opens the menu to change it. It reads the store
 * itself, so a new status renders the pill again without the screen around it.
 */
function StatusPill() {
  const edge = useStrongEdge();
  // With no status in the store yet, the empty object keeps the destructuring from throwing, and
  // the default makes it 'online'.
  const { status = 'online', statusText } = useStore((s) => s.myStatus) ?? {};
  const word = STATUS_LABEL[status];
  // The text is optional in both places: "at lunch" adds ", at lunch" to what is read out and " ·
  // at lunch" to what is seen, and without it no separator is left over. In the style, the pressed
  // ground comes last so that it wins over the pill's own.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Status: ${word}${statusText ? `, ${statusText}` : ''}. Change`}
      onPress={statusMenu}
      style={({ pressed }) => [styles.pill, edge, pressed && { backgroundColor: N.raised }]}
    >
      <View style={[styles.dot, { backgroundColor: DOTS[status] }]} />
      <Text size={13} weight="medium" numberOfLines={1} tone="ink2" style={styles.status}>
        {word}
        {statusText ? ` · ${statusText}` : ''}
      </Text>
      <Icon name="chevronDown" size={14} color={N.faint} />
    </Pressable>
  );
}

/**
 * Flex children don't shrink here unless told to. `status` shrinks, so a long status text is cut
 * to its one line and the dot and the chevron stay inside the pill, which is no wider than its
 * column. `names` may go down to a width of 0 for the same reason, beside the face.
 */
const styles = StyleSheet.create({
  column: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingHorizontal: 18,
    paddingBottom: 32,
    gap: 16,
  },
  profile: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16 },
  names: { flex: 1, minWidth: 0, alignItems: 'flex-start', gap: 2 },
  pill: {
    maxWidth: '100%',
    minHeight: 44,
    marginTop: 6,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.card2,
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
  status: { flexShrink: 1 },
  footnote: { paddingHorizontal: 4 },
});
