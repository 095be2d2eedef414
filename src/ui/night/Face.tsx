/*
 * Draws a round face, either through the shared `Avatar` or as initials on orange.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { initials } from '@/rules';
import { Avatar } from '../avatars';
import { Text } from '../controls';
import { N } from './palette';

type Props = {
  user: { id: string; displayName: string; avatarVersion?: string | null };
  size: number;
  me?: boolean;
  /** An outline as a shadow, such as "0 0 0 2px #ffb347". */
  ring?: string;
  style?: StyleProp<ViewStyle>;
};

/** Somebody's face. Mine is orange as long as I have no photo. */
export function Face({ user, size, me, ring, style }: Props) {
  // Half the side makes a circle: 40 gives 20.
  const round = { borderRadius: size / 2, boxShadow: ring };
  // `me` matters only without a photo, and an empty version counts as none. Other people go to
  // `Avatar` either way.
  if (user.avatarVersion || !me) {
    return (
      <View style={[round, style]}>
        <Avatar user={user} size={size} />
      </View>
    );
  }
  // Initials take 36% of the size, so 40 gives 14, and don't grow with the system's text size,
  // since the circle is fixed.
  return (
    <View
      aria-hidden
      style={[styles.centred, { width: size, height: size, backgroundColor: N.orange }, round, style]}
    >
      <Text
        weight="bold"
        size={Math.round(size * 0.36)}
        allowFontScaling={false}
        style={{ color: N.orangeInk }}
      >
        {initials(user.displayName)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
});
