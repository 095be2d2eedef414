/*
 * Draws the top of a profile: the header image, the face overlapping its lower edge, the names,
 * and a line of facts. All of it comes from the profile except the live pill, which follows the
 * friends' live store, and the presence, which the caller passes in.
 */
import { StyleSheet, View } from 'react-native';
import type { Presence, ProfileView } from '@/core/records';
import { onMobile, plural } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { LivePill } from '@/ui/LivePill';
import { useTheme } from '@/ui/theme';
import { useFriendsLive } from '../friendsLive';
import { ProfileHeaderImage } from '../profile/ProfileHeaderImage';

type Props = {
  profile: ProfileView;
  isMe?: boolean;
  /** Missing where it isn't shown; null for nobody knows. */
  presence?: Presence | null;
};

/**
 * The first height is for a profile with a header of its own, the second, lower one for a profile
 * without.
 */
const HEADER_HEIGHT = 150;
const SKY_HEIGHT = 96;

/** Who it is: the picture above, the face, the names. */
export function Identity({ profile, isMe, presence }: Props) {
  const { c } = useTheme();
  const isLive = useFriendsLive((s) => !!s.live[profile.id]);
  const { username, realName, pronouns, header, counts } = profile;
  const about = [
    `@${username}`,
    realName && `their name is ${realName}`,
    !isMe && counts.mutualFriends > 0 && plural(counts.mutualFriends, 'mutual friend'),
  ];
  // An undefined presence gives the avatar no status at all, while null is drawn as offline.
  return (
    <View>
      <View style={styles.header}>
        <ProfileHeaderImage
          userId={profile.id}
          header={header}
          height={header ? HEADER_HEIGHT : SKY_HEIGHT}
        />
      </View>
      <View style={[styles.face, { backgroundColor: c.sheet }]}>
        <Avatar
          user={profile}
          size={96}
          status={presence === undefined ? undefined : (presence?.status ?? 'offline')}
          mobile={onMobile(presence)}
          ring={c.sheet}
        />
      </View>
      <View style={styles.names}>
        <Text display size={26} accessibilityRole="header" style={styles.name}>
          {profile.displayName}
        </Text>
        {pronouns && (
          <View style={[styles.pronouns, { backgroundColor: c.surface }]}>
            <Text size={13} weight="medium" tone="ink2">
              {pronouns}
            </Text>
          </View>
        )}
        {isLive && <LivePill />}
      </View>
      <Text size={15} tone="muted">
        {about.filter(Boolean).join(' · ')}
      </Text>
    </View>
  );
}

/**
 * The face is 96 plus 5 of padding on both sides, 106 in all, so a radius of 53 makes it round.
 * Its left margin of -5 cancels that padding and lines the avatar up with the text below. The
 * header's -20 undoes the side padding of 20 that the column around it has.
 */
const styles = StyleSheet.create({
  header: { marginHorizontal: -20 },
  face: { alignSelf: 'flex-start', marginTop: -52, marginLeft: -5, padding: 5, borderRadius: 53 },
  names: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 8,
    rowGap: 4,
    marginTop: 6,
    marginBottom: 2,
  },
  // A name without a space takes as many lines as another.
  name: { flexShrink: 1, minWidth: 0 },
  pronouns: { maxWidth: '100%', borderRadius: 12, paddingHorizontal: 10, paddingVertical: 3 },
});
