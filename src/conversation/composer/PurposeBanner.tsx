/*
 * Tells what the writing in a chat refers to, an edit or a reply, and lets one cancel it. The
 * writing store names the message, the message store supplies its present state, and the shared
 * `Banner` draws either case. Both cancel buttons end in the same `cancelPurpose` call.
 */
import { StyleSheet, View } from 'react-native';
import { firstName } from '@/core/format';
import { replyPreview } from '@/core/newMessage';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { cancelPurpose, useWriting } from '@/core/stores/writing';
import { quotedText } from '@/messages/ReplyQuote';
import { keepFocus } from '@/platform/buttons';
import { Barred } from '@/ui/Barred';
import { IconButton, Text } from '@/ui/controls';
import { Icon, type IconName } from '@/ui/Icon';
import { useTheme } from '@/ui/theme';

/** Over the field: which message is being answered or edited. */
export function PurposeBanner({ chatId }: { chatId: string }) {
  const { reply, editing } = useWriting((s) => s[chatId]) ?? {};
  // An edit goes before a reply when both are set.
  const chosen = editing ?? reply;
  // It may have changed since.
  const held = useStore((s) => chosen && s.messages[chatId]?.list.find(({ id }) => id === chosen.id));
  // The stored copy shows later changes, such as a deletion. If the message isn't in the chat's
  // list, the copy kept with the writing stands in.
  const about = held ?? chosen;
  const meId = useSession((s) => s.user?.id);
  const name = useStore((s) => firstName(s.people[reply?.senderId ?? '']?.displayName ?? '', 'Someone'));
  const cancel = () => cancelPurpose(chatId);
  // This comes after all the hooks, since React needs the same hooks in the same order in every
  // render.
  if (!about) return null;
  // A message deleted during its edit keeps the banner, but the title and text change, because
  // sending then makes a new message.
  if (editing) {
    return (
      <Banner
        icon="pencil"
        title={about.deleted ? 'Message deleted' : 'Editing message'}
        text={about.deleted ? 'Your words will be a new message' : about.body}
        cancelLabel="Cancel editing"
        onCancel={cancel}
      />
    );
  }
  return (
    <Banner
      icon="reply"
      title={`Replying to ${about.senderId === meId ? 'yourself' : name}`}
      text={quotedText(replyPreview(about))}
      cancelLabel="Cancel reply"
      onCancel={cancel}
    />
  );
}

type Props = { icon: IconName; title: string; text: string; cancelLabel: string; onCancel: () => void };

function Banner({ icon, title, text, cancelLabel, onCancel }: Props) {
  const { c } = useTheme();
  return (
    <View style={styles.banner}>
      <Icon name={icon} size={20} color={c.accentText} />
      <Barred text={text} color={c.accent} style={styles.lines}>
        <Text weight="bold" size={13} tone="accent" numberOfLines={1}>
          {title}
        </Text>
        <Text tone="muted" size={14} numberOfLines={1}>
          {text}
        </Text>
      </Barred>
      <IconButton {...keepFocus} name="close" label={cancelLabel} box={44} size={18} onPress={onCancel} />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 14, paddingRight: 6 },
  lines: { flex: 1, minWidth: 0 },
});
