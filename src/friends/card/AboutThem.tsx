/*
 * Puts together the lower part of a profile: the bio if there is one, the tabs, and the date of
 * joining. The props for one's own profile and its audience aren't used here but handed on to the
 * tabs. The button to the Steam page is separate, so a profile can place it elsewhere.
 */
import { StyleSheet, View } from 'react-native';
import { longDate } from '@/core/format';
import type { Audience, ProfileView } from '@/core/records';
import { Button, Text } from '@/ui/controls';
import { useTheme } from '@/ui/theme';
import { isSteamPage, openPage } from './links';
import { ProfileTabs } from './ProfileTabs';

/**
 * Null and an empty address both become false, which draws nothing. Only an address that passes
 * the page check gets a button, so other links are never opened from here.
 */
export const SteamButton = ({ url }: { url: string | null }) =>
  !!url &&
  isSteamPage(url) && (
    <Button
      compact
      kind="secondary"
      label="Steam profile"
      onPress={() => openPage(url)}
      style={styles.steam}
    />
  );

type Props = {
  profile: ProfileView;
  isMe?: boolean;
  /** My own profile, as they see it. */
  as?: Audience;
};

/** What somebody tells of themselves. */
export function AboutThem({ profile, isMe, as }: Props) {
  const { c } = useTheme();
  const { bio, joinedAt } = profile;
  return (
    <>
      {bio ? (
        <View style={[styles.bio, { backgroundColor: c.surface }]}>
          <Text size={12} weight="bold" tone="muted" accessibilityRole="header" style={styles.heading}>
            About me
          </Text>
          <Text size={15} style={styles.text}>
            {bio}
          </Text>
        </View>
      ) : null}
      <ProfileTabs profile={profile} isMe={isMe} as={as} />
      {joinedAt && (
        <Text size={14} tone="muted">
          {`Joined Quivel ${longDate(joinedAt)}`}
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  steam: { alignSelf: 'flex-start' },
  bio: { borderRadius: 18, padding: 14, gap: 6 },
  heading: { textTransform: 'uppercase', letterSpacing: 0.6 },
  text: { lineHeight: 21 },
});
