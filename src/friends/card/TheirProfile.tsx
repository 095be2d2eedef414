/*
 * Loads somebody's profile and puts it together from parts, many of which depend on the
 * relationship. Two sources meet here: the profile comes from the server, while the relationship
 * and the live presence come from stores and can change at any time. When a friendship begins or
 * ends, the profile is asked for again, as the server's answer depends on it. Saving a nickname
 * reloads it as well.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { isRefusal } from '@/core/http';
import { useServer } from '@/core/serverData';
import { rememberPeople } from '@/core/stores/people';
import { refreshPrivacy } from '@/core/stores/privacy';
import { useStore } from '@/core/stores/store';
import { useFresh } from '@/core/useFresh';
import { GamesCard } from '../games/GamesCard';
import { useGames } from '../games/games';
import { AboutThem, SteamButton } from './AboutThem';
import { FriendButtons } from './FriendButtons';
import { Identity } from './Identity';
import { LivePanel } from './LivePanel';
import { Missing } from './Missing';
import { NicknameEditor } from './NicknameEditor';
import { OnlineAlert } from './OnlineAlert';
import { PresenceChip } from './PresenceChip';
import { RequestButtons } from './RequestButtons';
import { TheirFooter } from './TheirFooter';
import { useLeave } from './useLeave';
import { type Relationship, useRelationship } from './useRelationship';

/**
 * A failed answer is passed on as it is, and nobody is remembered from it.
 */
async function askProfile(userId: string) {
  const result = await api.getProfile(userId);
  // What opens from here calls them by name.
  if (result.ok) rememberPeople([result.data]);
  return result;
}

/** Somebody else's profile: what it shows depends on what they are to me. */
export function TheirProfile({ userId }: { userId: string }) {
  // The key begins with "profile", which is what ProfileCard asks for again when it hears that a
  // profile has changed.
  const { data: profile, problem, reload } = useServer(['profile', userId], () => askProfile(userId));
  const relationship = useRelationship(userId);
  const isFriend = relationship === 'friend';
  // Asked for together with the profile, so that nothing on it moves afterwards.
  useGames(userId, false, { wanted: isFriend });
  useFresh(refreshPrivacy);
  // Undefined until the store has something about this person; the presence that came with the
  // profile stands in until then.
  const known = useStore((s) => s.presence[userId]);
  const [editsNickname, editNickname] = useState(false);
  const leave = useLeave();
  useFriendshipChange(relationship, reload);
  // A refusal hides even a profile that is already here, since it may no longer be seen. Any other
  // problem, such as a lost connection, leaves the loaded one standing. The hooks are all above
  // this return, because React needs them in the same order at every render.
  if (!profile || (problem && isRefusal(problem))) return <Missing problem={problem} onTryAgain={reload} />;

  const presence = known ?? profile.presence;
  // While the relationship is null, the lists aren't here yet, so neither the request buttons nor
  // the footer are drawn: they could offer the wrong thing. Games are left out only if gamesShown
  // is false; an answer without the field counts as shown.
  return (
    <View style={styles.column}>
      <Identity profile={profile} presence={isFriend ? presence : undefined} />
      {editsNickname && (
        <NicknameEditor profile={profile} onSaved={reload} onClose={() => editNickname(false)} />
      )}
      {isFriend && presence && <PresenceChip presence={presence} />}
      {isFriend && <FriendButtons userId={userId} />}
      <LivePanel userId={userId} />
      <SteamButton url={profile.steamUrl} />
      {isFriend && profile.gamesShown !== false && <GamesCard userId={userId} isMe={false} onOpen={leave} />}
      {isFriend && <OnlineAlert friend={profile} />}
      {relationship && <RequestButtons profile={profile} relationship={relationship} />}
      <AboutThem profile={profile} />
      {relationship && (
        <TheirFooter
          profile={profile}
          relationship={relationship}
          onNickname={editsNickname ? undefined : () => editNickname(true)}
        />
      )}
    </View>
  );
}

/** A friend is shown more than a stranger: what was loaded before isn't all, or too much. */
function useFriendshipChange(relationship: Relationship | null, changed: () => void) {
  // Kept in a ref, as remembering it needn't draw anything again.
  const last = useRef(relationship);
  // Without a list of dependencies this runs after every render, so it always compares with the
  // render before.
  useEffect(() => {
    const before = last.current;
    last.current = relationship;
    // From stranger to friend, or from friend to blocked, reloads. From incoming to stranger
    // doesn't, as neither is a friend, nor does null to friend, which is just the lists arriving.
    if (before && relationship && (before === 'friend') !== (relationship === 'friend')) changed();
  });
}

const styles = StyleSheet.create({ column: { paddingHorizontal: 20, gap: 14 } });
