/*
 * Draws the top of the dashboard: the way home, the search, my own face, the title and the two
 * buttons. It holds no state. Going home, to the directory or to my own page is done right here,
 * while creating and joining are handed up to the parent, which owns the sheet they open.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { openDirectory, openNightYou } from '@/navigation';
import { dotFor } from '@/rules';
import { IconButton, Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { flyHome } from '@/ui/flight/flight';
import { Face } from '@/ui/night/Face';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { StatusDot } from '@/ui/StatusDot';

/**
 * Both only report the press; what opens is the parent's affair.
 */
type Props = { onCreate: () => void; onJoin: () => void };

/**
 * It is the header of the list and scrolls away with it, so it has to leave room for the status
 * bar by itself.
 */
export function Heading({ onCreate, onJoin }: Props) {
  // This style comes after the base style in both places, so whatever it sets wins over the border
  // given there.
  const edge = useStrongEdge();
  // The inset differs by device, so it is added while rendering: an inset of 47 makes a padding of
  // 57.
  const { top } = useSafeAreaInsets();
  return (
    <View style={{ paddingTop: top + 10 }}>
      <View style={styles.top}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Back to Quivel"
          onPress={() => flyHome()}
          style={({ pressed }) => [styles.home, edge, pressed && { opacity: 0.8 }]}
        >
          <Emblem width={26} />
          <Text display size={16} weight="bold">
            Quivel
          </Text>
        </Pressable>
        <View style={styles.space} />
        <IconButton
          name="search"
          label="Find a constellation"
          size={20}
          color={N.ink}
          onPress={() => openDirectory()}
          style={[styles.search, edge]}
        />
        <Me />
      </View>
      <Text
        display
        size={30}
        weight="bold"
        // Its longest word still fits on a small phone.
        maxFontSizeMultiplier={1.3}
        accessibilityRole="header"
        style={styles.title}
      >
        Your constellations
      </Text>
      <Text size={15} tone="muted">
        Communities you belong to.
      </Text>
      <View style={styles.buttons}>
        <NightButton
          kind="outline"
          icon="link"
          label="Join with an invite"
          height={48}
          onPress={onJoin}
          style={styles.join}
        />
        <NightButton icon="plus" label="Create" height={48} onPress={onCreate} style={styles.create} />
      </View>
    </View>
  );
}

/**
 * My face, with my status on its corner. Without a user it draws nothing, and the search button
 * then ends the row. The hit slop of 4 on each side turns a face of 40 into a target of 48.
 */
function Me() {
  const user = useSession((s) => s.user);
  // Undefined as long as there is no status in the store. The dot is then left out, so that no
  // status is claimed that isn't known.
  const status = useStore((s) => s.myStatus?.status);
  if (!user) return null;
  return (
    <Pressable accessibilityRole="button" accessibilityLabel="You" hitSlop={4} onPress={openNightYou}>
      <Face user={user} size={40} me />
      {status && <StatusDot status={dotFor(status)} ring={N.bg} style={styles.status} />}
    </Pressable>
  );
}

/**
 * The empty space takes what the top row has left and so pushes the search and the face to the
 * right edge. The two buttons may wrap, and as both grow, they fill one line together or a line
 * each when large text or a narrow screen parts them.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  home: {
    minHeight: 44,
    paddingLeft: 12,
    paddingRight: 16,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: 'rgba(28,18,16,0.85)',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  space: { flex: 1 },
  search: { borderRadius: 22, borderWidth: 1, borderColor: N.line2, backgroundColor: 'rgba(28,18,16,0.85)' },
  status: { position: 'absolute', right: 0, bottom: 0 },
  title: { marginTop: 26, marginBottom: 4 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 18, marginBottom: 20 },
  join: { flexGrow: 1 },
  create: { flexGrow: 1 },
});
