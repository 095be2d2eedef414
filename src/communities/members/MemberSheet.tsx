import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { startCallWith } from '@/calls/engine/enter';
import type { ConstellationDetail, ConstellationMember } from '@/core/constellationRecords';
import { wholeName } from '@/core/format';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { openProfile } from '@/navigation';
import { NightModal } from '@/ui/night/NightModal';
import { messageMember } from '../dock/messageMember';
import { SheetContent } from '../joining/SheetContent';
import { BigButton } from './BigButton';
import { MemberExtras } from './MemberExtras';
import { MemberHead } from './MemberHead';
import { ModeratorRows } from './ModeratorRows';
import { closeMemberSheet } from './memberSheet';
import { RolesSheet } from './RolesSheet';

type Props = { c: ConstellationDetail; m: ConstellationMember; visible: boolean };

/** Who a member is, and all that I can do with them. Whatever is chosen closes it first. */
export function MemberSheet({ c, m, visible }: Props) {
  const { user } = m;
  const isMe = useSession((s) => s.user?.id === user.id);
  const isFriend = useStore((s) => s.friends.friends.some(({ id }) => id === user.id));
  const [inRoles, setInRoles] = useState(false);

  /** Closes the sheet, then does it. */
  const then = (run: () => unknown) => () => {
    closeMemberSheet();
    run();
  };

  return (
    <>
      <NightModal
        // The roles that are chosen lie above it, and close with it.
        keeps
        fit
        top={150}
        visible={visible}
        accessibilityLabel={`${wholeName(user)}'s actions`}
        onClose={closeMemberSheet}
      >
        <SheetContent gap={14}>
          <MemberHead c={c} m={m} />
          <MemberExtras c={c} userId={user.id} playing={m.playing} />
          <View style={styles.buttons}>
            {!isMe && (
              <>
                <BigButton icon="chatsLine" label="Message" onPress={then(() => messageMember(user))} />
                <BigButton
                  icon="phone"
                  label="Call"
                  disabled={!isFriend}
                  onPress={then(() => startCallWith(user.id, false))}
                />
              </>
            )}
            <BigButton icon="user" label="Profile" onPress={then(() => openProfile(user.id))} />
          </View>
          <ModeratorRows c={c} m={m} then={then} onRoles={() => setInRoles(true)} />
        </SheetContent>
      </NightModal>
      {visible && inRoles && <RolesSheet c={c} m={m} onClose={() => setInRoles(false)} />}
    </>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', gap: 8 } });
