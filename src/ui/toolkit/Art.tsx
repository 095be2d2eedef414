/*
 * Draws the app's pictures side by side for looking at: icons and emblems, the scenes of empty
 * lists, and the skeletons of loading ones. The icons are read from their own table, so a new one
 * shows up by itself, while scenes and skeletons are listed here.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls';
import { Emblem } from '../Emblem';
import { EmptyScene, type EmptySceneKind } from '../EmptyScene';
import { Icon } from '../Icon';
import { type IconName, icons } from '../icons';
import { Skeleton } from '../Skeleton';
import { useTheme } from '../theme';

/**
 * Each icon stands at 16, at its default size and at 32, the last in the accent colour. The emblem
 * follows at three widths.
 */
export function Icons() {
  const { c } = useTheme();
  return (
    <View style={styles.row}>
      {(Object.keys(icons) as IconName[]).map((name) => (
        <View key={name} style={styles.icon}>
          <View style={styles.sizes}>
            <Icon name={name} size={16} color={c.ink} />
            <Icon name={name} color={c.ink} />
            <Icon name={name} size={32} color={c.accentText} />
          </View>
          <Text size={10} tone="muted" numberOfLines={1}>
            {name}
          </Text>
        </View>
      ))}
      {[26, 48, 120].map((width) => (
        <Emblem key={width} width={width} />
      ))}
    </View>
  );
}

/**
 * Typed by kind, so a new kind of scene does not compile until it has words here. The order counts
 * too: Scenes draws those after the sixth small, which are pins, scheduled and games.
 */
const SCENES: Record<EmptySceneKind, [title: string, text: string]> = {
  search: ['No chats found', 'Try another name.'],
  friends: ['Your circle starts here', 'Add a friend, and say hi.'],
  hello: ['Say hello', 'Nothing has been said here yet.'],
  group: ['A group of your own', 'Bring a few friends together.'],
  constellation: ['No constellations yet', 'Create one, or join with an invite.'],
  caughtUp: ["You're all caught up", 'New messages will glow here.'],
  pins: ['Nothing pinned', 'Hold a message to pin it.'],
  scheduled: ['Nothing scheduled', 'Write now, send later.'],
  games: ['No games yet', 'What you play shows up here.'],
};

export function Scenes() {
  return (
    <View style={styles.row}>
      {(Object.keys(SCENES) as EmptySceneKind[]).map((kind, at) => (
        <View key={kind} style={styles.scene}>
          <EmptyScene kind={kind} title={SCENES[kind][0]} text={SCENES[kind][1]} small={at > 5} />
        </View>
      ))}
    </View>
  );
}

export function Skeletons() {
  return (
    <View style={styles.row}>
      {(['messages', 'chats', 'friends'] as const).map((kind) => (
        <View key={kind} style={styles.list}>
          <Skeleton kind={kind} />
        </View>
      ))}
    </View>
  );
}

/**
 * The fixed widths keep the columns even when a row wraps. An icon's name gets one line within its
 * 104 points.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  icon: { width: 104, alignItems: 'center', gap: 4 },
  sizes: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  scene: { width: 330 },
  list: { width: 340 },
});
