/*
 * Shows the viewer's own profile through the eyes of a chosen audience. The preview hook supplies
 * the data, the fade and the failures; the banner changes the audience, and the parts below draw
 * what was fetched. Two audiences are in play: the banner shows the chosen one, while the content
 * goes by the one whose view is on screen, so the two can differ during a switch.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useStore } from '@/core/stores/store';
import { openEditProfile } from '@/navigation';
import { Button } from '@/ui/controls';
import { Loading } from '@/ui/Loading';
import { GamesCard } from '../games/GamesCard';
import { AboutThem, SteamButton } from './AboutThem';
import { Identity } from './Identity';
import { Missing } from './Missing';
import { PresenceChip } from './PresenceChip';
import { PreviewBanner } from './PreviewBanner';
import { useLeave } from './useLeave';
import { usePreview } from './usePreview';

/** My own profile, as others see it. */
export function OwnProfile() {
  const preview = usePreview();
  const leave = useLeave();
  const { data: profile, shown, fade } = preview;
  // Without a profile there is no id to look up, so the selector gives back the empty profile.
  const known = useStore((s) => profile && s.presence[profile.id]);
  if (!profile) return <Missing problem={preview.problem} onTryAgain={preview.reload} />;

  const edit = () => leave(openEditProfile);
  // The store's presence goes before the one that came with the profile. For anyone but a friend
  // it is undefined, which leaves out both the chip and the avatar's status.
  const presence = shown === 'friend' ? (known ?? profile.presence) : undefined;
  return (
    <View>
      <PreviewBanner
        audience={preview.audience}
        onChoose={preview.switchTo}
        failure={preview.failure}
        onTryAgain={preview.retry}
        onEdit={edit}
      />
      <Animated.View style={[styles.column, fade]}>
        <Identity profile={profile} isMe presence={presence} />
        {presence && <PresenceChip presence={presence} />}
        <SteamButton url={profile.steamUrl} />
        {profile.gamesShown !== false && <GamesCard userId={profile.id} isMe as={shown} onOpen={leave} />}
        <AboutThem profile={profile} isMe as={shown} />
        <Button compact kind="secondary" icon="pencil" label="Edit profile" onPress={edit} />
      </Animated.View>
      {preview.isAwaited && (
        <View style={styles.awaited}>
          <Loading />
        </View>
      )}
    </View>
  );
}

/**
 * The awaited layer is positioned absolutely, so the spinner doesn't push the column about.
 */
const styles = StyleSheet.create({
  column: { paddingHorizontal: 20, gap: 14 },
  /** Below the banner, over what has faded away. */
  awaited: { position: 'absolute', top: 100, left: 0, right: 0 },
});
