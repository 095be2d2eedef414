import { router, useNavigation } from 'expo-router';
import { use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChatNow } from '@/conversation/useChatNow';
import type { Conversation } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { openTab } from '@/navigation';
import { cleanGroupName, isMuted, mutedLabel } from '@/rules';
import { Spinner } from '@/ui/controls';
import { EmptyScene } from '@/ui/EmptyScene';
import { goBack, Screen } from '@/ui/Screen';
import { useBack } from '@/ui/useBack';
import { InFrontContext } from '@/ui/useWhileSeen';
import { chooseMute, leaveGroup } from '../chatActions';
import { useEndOfSheets } from '../useEndOfSheets';
import { ActionRow } from './ActionRow';
import { GroupName } from './GroupName';
import { GroupPhoto } from './GroupPhoto';
import { Members } from './Members';

export function GroupSettings({ id }: { id: string }) {
  const navigation = useNavigation();
  const held = useStore((s) => s.conversations[id]);
  /** What I am leaving stays on screen until that has closed. */
  const [leaving, setLeaving] = useState<Conversation>();
  const [name, setName] = useState<string | null>(null);
  const chat = held ?? leaving;
  useEndOfSheets(id);
  if (chat?.kind !== 'group') return <NoGroup isGone={!chat} />;

  const leave = async () => {
    setLeaving(chat);
    const hasLeft = await leaveGroup(chat);
    // Whoever has gone elsewhere meanwhile stays there.
    if (hasLeft && navigation.isFocused()) openTab('groups');
    else setLeaving(undefined);
  };
  // Blanks alone wouldn't be saved either.
  const isRenamed = name !== null && cleanGroupName(name) !== chat.name;
  return (
    <Screen title="Group settings" unsaved={isRenamed}>
      <GroupPhoto chat={chat} />
      <GroupName chat={chat} written={name} onWrite={setName} />
      <Notifications chat={chat} />
      <Members chat={chat} />
      <ActionRow icon="door" label="Leave group" tone="danger" onPress={leave} />
    </Screen>
  );
}

function NoGroup({ isGone }: { isGone: boolean }) {
  const isLoaded = useStore((s) => s.synced.conversations);
  const isOver = isGone && isLoaded;
  // The group's chat may lie beneath, and is gone as well.
  const leave = () => (router.canDismiss() ? router.dismissAll() : goBack());
  useBack(leave, use(InFrontContext) && isOver);
  return (
    <Screen title="Group settings" scroll={false} onBack={isOver ? leave : undefined}>
      <View accessibilityLiveRegion="polite" style={styles.centred}>
        {isOver ? <EmptyScene small kind="search" title="You're not in this group any more." /> : <Spinner />}
      </View>
    </Screen>
  );
}

function Notifications({ chat }: { chat: Conversation }) {
  const now = useChatNow(chat.id);
  const muted = isMuted(chat, now) ? chat.mutedUntil : null;
  return (
    <ActionRow
      icon={muted ? 'bellOff' : 'bell'}
      label="Notifications"
      detail={muted ? `${mutedLabel(muted, now)} · @mentions still come through` : 'On'}
      onPress={() => chooseMute(chat)}
    />
  );
}

const styles = StyleSheet.create({
  centred: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
});
