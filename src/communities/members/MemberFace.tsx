import { StyleSheet, View } from 'react-native';
import type { ConstellationMember } from '@/core/constellationRecords';
import { useSession } from '@/core/session';
import { Face } from '@/ui/night/Face';
import { StatusDot } from '@/ui/StatusDot';

type Props = {
  m: Pick<ConstellationMember, 'user' | 'status'>;
  size: number;
  /** The colour of what lies beneath, which keeps the dot apart from the face. */
  ring: string;
};

/** Somebody's face, with how they are there. */
export function MemberFace({ m: { user, status }, size, ring }: Props) {
  const isMe = useSession((s) => s.user?.id === user.id);
  return (
    <View>
      <Face me={isMe} user={user} size={size} />
      {status !== 'offline' && (
        <StatusDot status={status} size={Math.round(0.32 * size) - 2} ring={ring} style={styles.dot} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ dot: { position: 'absolute', right: 0, bottom: 0 } });
