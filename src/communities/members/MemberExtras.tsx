import { StyleSheet, View } from 'react-native';
import { cx } from '@/core/api';
import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import type { Person } from '@/core/records';
import { useServer } from '@/core/serverData';
import { useSession } from '@/core/session';
import { plural } from '@/rules';
import { gameInitials, gameTileColor, playingFor } from '@/rules/playedGames';
import { useNow } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { FaceRow } from '@/ui/night/FaceRow';
import { N } from '@/ui/night/palette';

type Props = {
  c: Pick<ConstellationDetail, 'id' | 'voice' | 'nebulas'>;
  userId: string;
  playing: ConstellationMember['playing'];
};

/** What a member is playing, and which friends we share. */
export function MemberExtras({ c, userId, playing }: Props) {
  const isMe = useSession((s) => s.user?.id === userId);
  return (
    <>
      {playing && <Playing c={c} userId={userId} playing={playing} />}
      {!isMe && <Mutuals cid={c.id} userId={userId} />}
    </>
  );
}

function Playing({ c, userId, playing }: Props & { playing: NonNullable<Props['playing']> }) {
  const now = useNow(60_000);
  const entry = c.voice.find(({ userIds }) => userIds.includes(userId));
  const nebula = c.nebulas.find(({ id }) => id === entry?.nebulaId);
  return (
    <View style={styles.playing}>
      <View aria-hidden style={[styles.tile, { backgroundColor: gameTileColor(playing.name) }]}>
        <Text size={12} weight="bold" allowFontScaling={false} style={styles.initials}>
          {gameInitials(playing.name)}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text size={11} weight="bold" tone="online" style={styles.kicker}>
          PLAYING NOW
        </Text>
        <Text size={15} weight="bold" numberOfLines={1}>
          {playing.name}
        </Text>
        <Text size={13} numberOfLines={1} tone="muted">
          For {playingFor(playing.since, now)}
          {nebula && ` · in ${nebula.name}`}
        </Text>
      </View>
    </View>
  );
}

/** "Theo, Kofi and 5 more are mutual friends" */
export function mutualsLine(count: number, friends: Person[]) {
  if (count === 0) return 'No mutual friends yet';
  const names = friends.slice(0, Math.min(2, count)).map(firstNameOf);
  const more = count - names.length;
  if (names.length === 0) return plural(count, 'mutual friend');
  const all = more > 0 ? `${names.join(', ')} and ${more} more` : names.join(' and ');
  return `${all} ${count === 1 ? 'is a mutual friend' : 'are mutual friends'}`;
}

function Mutuals({ cid, userId }: { cid: string; userId: string }) {
  const { data } = useServer(['member card', cid, userId], () => cx.memberCard(cid, userId));
  return (
    // Its place is there from the beginning, so that nothing moves when it comes.
    <View style={styles.mutuals}>
      {data && data.mutualFriends.length > 0 && <FaceRow people={data.mutualFriends} size={24} />}
      {data && (
        <Text size={13} tone="muted" style={styles.names}>
          {mutualsLine(data.mutualCount, data.mutualFriends)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  playing: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 10,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: N.line2,
    backgroundColor: N.bg,
  },
  tile: { width: 44, height: 44, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  initials: { color: '#fff' },
  texts: { flex: 1, minWidth: 0, gap: 1 },
  kicker: { letterSpacing: 0.9 },
  mutuals: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: 8 },
  names: { flex: 1, minWidth: 0 },
});
