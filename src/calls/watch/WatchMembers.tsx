import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Person } from '@/core/records';
import { CallVideo } from '@/platform/CallVideo';
import { useWindowSize } from '@/platform/windowSize';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import type { CallTile } from '../engine/useCall';
import { look } from './watchLook';

type Props = { tiles: CallTile[]; people: (id: string) => Person; nameOf: (id: string) => string };

const TALKING = '#FFA54A';

/** Who watches along. */
export function WatchMembers({ tiles, people, nameOf }: Props) {
  const isTight = useIsTight(tiles.length);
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
          isSmall={isTight}
        />
      ))}
    </ScrollView>
  );
}

/** From this height on, cameras stand above the chat in their full size. */
const ROOM = 765;
/** From this width on, three of them do so beside the buttons. */
const ROOM_FOR_THREE = 408;

function useIsTight(count: number) {
  const { width, height } = useWindowSize();
  const { top, bottom } = useSafeAreaInsets();
  return height - top - bottom < ROOM || (count > 2 && width < ROOM_FOR_THREE);
}

type MemberProps = { tile: CallTile; person: Person; name: string; isSmall: boolean };

function Member({ tile: { camera, local, speaking, micMuted }, person, name, isSmall }: MemberProps) {
  const states = [local ? 'You' : person.displayName, speaking && 'talking', micMuted && 'muted'];
  return (
    <View accessible accessibilityLabel={states.filter(Boolean).join(', ')} style={styles.member}>
      <View style={[styles.frame, !camera && styles.round, speaking && styles.talking]}>
        {camera ? (
          <CallVideo track={camera} mirror={local} style={isSmall ? styles.small : styles.video} />
        ) : (
          <Avatar user={person} size={52} />
        )}
      </View>
      <Text size={12} numberOfLines={1} maxFontSizeMultiplier={1.5} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

/** The talking list of the full screen. */
export function Talking({ tiles, people, nameOf }: Props) {
  const talking = tiles.filter(({ speaking, micMuted }) => speaking && !micMuted).slice(0, 3);
  return talking.map(({ userId }) => (
    <View key={userId} style={styles.pill}>
      <Avatar user={people(userId)} size={24} />
      <Text size={13} weight="bold" numberOfLines={1} style={styles.name}>
        {nameOf(userId)}
      </Text>
    </View>
  ));
}

const styles = StyleSheet.create({
  strip: { flex: 1 },
  row: { alignItems: 'flex-end', gap: 8, padding: 3 },
  member: { alignItems: 'center', gap: 4, maxWidth: 78 },
  frame: { borderRadius: 14 },
  round: { borderRadius: 26 },
  talking: { boxShadow: `0 0 0 3px ${TALKING}` },
  video: { width: 72, height: 96, borderRadius: 14, overflow: 'hidden', backgroundColor: look.button },
  small: { width: 54, height: 72, borderRadius: 12, overflow: 'hidden', backgroundColor: look.button },
  name: { flexShrink: 1, color: look.muted },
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
