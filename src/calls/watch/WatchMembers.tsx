import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Person } from '@/core/records';
import { CallVideo } from '@/platform/CallVideo';
import { useWindowSize } from '@/platform/windowSize';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import type { CallTile } from '../engine/useCall';
import { UnlessLost } from '../UnlessLost';
import { cameraWidth, FULL, GAP, LEAST, SMALL } from './cameraWidth';
import { look } from './watchLook';

type Props = { tiles: CallTile[]; people: (id: string) => Person; nameOf: (id: string) => string };

const TALKING = '#FFA54A';

/** Who watches along. */
export function WatchMembers({ tiles, people, nameOf }: Props) {
  const cameras = useCameras(tiles.length);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.row}
    >
      {tiles.map((tile) => (
        <Member
          key={tile.userId}
          tile={tile}
          person={people(tile.userId)}
          name={nameOf(tile.userId)}
          {...cameras}
        />
      ))}
    </ScrollView>
  );
}

/** From this height on, cameras stand above the chat in their full size. */
const ROOM = 765;
/** Below this one, only a part of each would be in sight: they are square, and without a name. */
const LOW = 700;
/** What the film's buttons and the edges take of the width, and of that their words. */
const BUTTONS = 177;
const WORDS = 101;

function useCameras(count: number) {
  const { width, height } = useWindowSize();
  const { fontScale } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const buttons = BUTTONS + WORDS * (fontScale - 1);
  const room = height - top - bottom;
  const isLow = room < LOW;
  const most = isLow ? LEAST : room < ROOM ? SMALL : FULL;
  return { isLow, width: cameraWidth(width - buttons, count, most) };
}

/** So large at most is a face without a camera. */
const FACE = 52;

type MemberProps = { tile: CallTile; person: Person; name: string } & ReturnType<typeof useCameras>;

function Member({ tile: { camera, local, speaking, micMuted }, person, name, width, isLow }: MemberProps) {
  const states = [local ? 'You' : person.displayName, speaking && 'talking', micMuted && 'muted'];
  return (
    <View
      accessible
      accessibilityLabel={states.filter(Boolean).join(', ')}
      // A long name pushes nobody's face out of sight.
      style={[styles.member, { maxWidth: width }]}
    >
      <View style={[styles.frame, !camera && styles.round, speaking && styles.talking]}>
        {camera ? (
          <CallVideo
            track={camera}
            mirror={local}
            style={{ ...styles.video, width, aspectRatio: isLow ? 1 : 3 / 4 }}
          />
        ) : (
          <Avatar user={person} size={Math.min(FACE, width)} />
        )}
      </View>
      {!isLow && (
        <Text size={12} numberOfLines={1} maxFontSizeMultiplier={1.5} style={styles.name}>
          {name}
        </Text>
      )}
    </View>
  );
}

/** The talking list of the full screen, where nothing else says that nobody can be heard. */
export function Talking({ tiles, people, nameOf }: Props) {
  const talking = tiles.filter(({ speaking, micMuted }) => speaking && !micMuted).slice(0, 3);
  return (
    <UnlessLost words={<Pill words="Reconnecting…" />}>
      {talking.map(({ userId }) => (
        <Pill key={userId} words={nameOf(userId)}>
          <Avatar user={people(userId)} size={24} />
        </Pill>
      ))}
    </UnlessLost>
  );
}

const Pill = ({ words, children }: { words: string; children?: ReactNode }) => (
  <View style={styles.pill}>
    {children}
    <Text size={13} weight="bold" numberOfLines={1} style={[styles.name, !children && styles.alone]}>
      {words}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  strip: { flex: 1 },
  row: { alignItems: 'flex-end', gap: GAP, padding: 3 },
  member: { alignItems: 'center', gap: 4 },
  frame: { borderRadius: 14 },
  round: { borderRadius: 26 },
  talking: { boxShadow: `0 0 0 3px ${TALKING}` },
  video: { borderRadius: 14, overflow: 'hidden', backgroundColor: look.button },
  name: { flexShrink: 1, color: look.muted },
  alone: { paddingVertical: 3, paddingLeft: 8 },
  pill: {
    maxWidth: 180,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderRadius: 16,
    padding: 4,
    paddingRight: 12,
    backgroundColor: look.panel,
  },
});
