/*
 * Lets somebody pick one friend to write to: the store's picking flag shows the modal, and a pick
 * hands over to messageMember, which opens the direct chat in the dock.
 */
import { StyleSheet, View } from 'react-native';
import { FriendPicker } from '@/conversation/FriendPicker';
import type { Friend } from '@/core/records';
import { Text } from '@/ui/controls';
import { NightModal } from '@/ui/night/NightModal';
import { useTheme } from '@/ui/theme';
import { useDock } from './dock';
import { messageMember } from './messageMember';

const close = () => useDock.setState({ picking: false });

function write(friend: Friend) {
  // Closed before the chat is looked up, so the picker doesn't stand there meanwhile.
  // messageMember isn't awaited; if it gets no chat, it says so itself.
  close();
  messageMember(friend);
}

/** To whom a new message goes. */
export function NewMessagePicker() {
  const { c } = useTheme();
  const open = useDock((s) => s.picking);
  return (
    <NightModal
      visible={open}
      onClose={close}
      mode="dark"
      top={120}
      bg={c.bg}
      edge={c.line}
      padded={false}
      accessibilityLabel="New message"
    >
      <FriendPicker
        autoFocus
        multi={false}
        onToggle={write}
        header={
          <View style={styles.head}>
            <Text display size={22} accessibilityRole="header">
              New message
            </Text>
          </View>
        }
      />
    </NightModal>
  );
}

const styles = StyleSheet.create({ head: { paddingTop: 4 } });
