import { StyleSheet } from 'react-native';
import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { can, outranks } from '@/core/roles';
import { useSession } from '@/core/session';
import { useIsAhead } from '@/ui/clocks';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { Card, Row } from '@/ui/night/Card';
import { Glyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { endTimeout, kickOrBan, pickTimeout, voiceDisconnect, voiceMute } from './moderation';

type Props = {
  c: ConstellationDetail;
  m: ConstellationMember;
  /** What a row does, after the sheet has made room for it. */
  then: (run: () => unknown) => () => void;
  onRoles: () => void;
};

/** What my role lets me do to a member ranked below me. */
export function ModeratorRows({ c, m: { user, roleIds, timedOutUntil }, then, onRoles }: Props) {
  const myId = useSession((s) => s.user?.id ?? '');
  const isOut = useIsAhead(timedOutUntil);
  if (!outranks(c, myId, user.id)) return null;

  const entry = can(c, 'muteVoice') ? c.voice.find(({ userIds }) => userIds.includes(user.id)) : undefined;
  const isMuted = entry?.muted.includes(user.id) ?? false;
  const [mayRoles, mayTimeout, mayBan] = [can(c, 'manageRoles'), can(c, 'timeoutKick'), can(c, 'ban')];
  if (!mayRoles && !mayTimeout && !entry && !mayBan) return null;
  return (
    <>
      {(mayRoles || mayTimeout || entry) && (
        <Card style={styles.card}>
          {mayRoles && (
            <Row
              chevron
              icon={<Glyph name="shield" />}
              label="Roles"
              detail={`${roleIds.length}`}
              last={!mayTimeout && !entry}
              onPress={onRoles}
            />
          )}
          {mayTimeout && (
            <Row
              icon={<Glyph name="timer" color={N.amber} />}
              label={isOut ? 'End time-out' : 'Time out'}
              detail={isOut ? undefined : '5 m · 1 h · 1 d · 1 w'}
              last={!entry}
              onPress={then(() => (isOut ? endTimeout : pickTimeout)(c, user))}
            />
          )}
          {entry && (
            <>
              <Row
                icon={<Glyph name="micSlash" />}
                label={isMuted ? 'Unmute in voice' : 'Mute in voice'}
                onPress={then(() => voiceMute(c, entry.nebulaId, user, !isMuted))}
              />
              <Row
                last
                icon={<Icon name="hangup" size={18} color={N.ink} />}
                label="Disconnect from voice"
                onPress={then(() => voiceDisconnect(c, entry.nebulaId, user))}
              />
            </>
          )}
        </Card>
      )}
      {(mayTimeout || mayBan) && (
        <Card style={styles.card}>
          {mayTimeout && (
            <Row
              danger
              icon={<Glyph name="kick" color={N.redText} />}
              label={`Kick from ${c.name}`}
              last={!mayBan}
              onPress={then(() => kickOrBan(c, user, false))}
            />
          )}
          {mayBan && (
            <Row
              danger
              last
              icon={<Glyph name="ban" color={N.redText} />}
              label="Ban"
              onPress={then(() => kickOrBan(c, user, true))}
            />
          )}
        </Card>
      )}
      <Text size={12} tone="faint" style={styles.note}>
        Every action is saved to the moderation log
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: N.bg },
  note: { textAlign: 'center' },
});
