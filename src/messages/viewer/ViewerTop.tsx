/*
 * The bar at the top of the photo viewer. It finds the sender of the shown photo in the session or
 * among the known people, turns that into a name and a picture, and puts the buttons for closing,
 * saving and sharing around them. It keeps no state of its own, so turning to another photo just
 * passes in another one.
 */
import { StyleSheet, View } from 'react-native';
import { wholeName } from '@/core/format';
import type { Attachment } from '@/core/records';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import { photoSubtitle, type ViewerPhoto } from '@/rules/photoViewer';
import { Avatar } from '@/ui/avatars';
import { useNow } from '@/ui/clocks';
import { IconButton, Text } from '@/ui/controls';
import { savePhoto, shareFile } from '../attachments/downloads';

type Props = {
  conversationId: string;
  shown: ViewerPhoto<Attachment>;
  chatName: string | null;
  onClose: () => void;
};

/** Whose photo it is and when it was sent, and what can be done with it. */
export function ViewerTop({ conversationId, shown, chatName, onClose }: Props) {
  const { photo, message } = shown;
  const me = useSession((s) => s.user);
  const known = useStore((s) => s.people[message.senderId]);
  // One's own photos take the user from the session; for others, or without a session user, the
  // store is asked.
  const sender = me?.id === message.senderId ? me : known;
  // The sender may be missing from the store. The name then falls back to this word, and the
  // avatar gets an object made of the sender's id and that name.
  const name = sender ? wholeName(sender) : 'Someone';
  // The time is passed in, so the wording can change while the photo stays open. An empty result
  // leaves the second line out.
  const subtitle = photoSubtitle(message.createdAt, chatName, useNow(60_000));
  const button = { color: '#FFFFFF', box: 44 };
  return (
    <View style={styles.bar}>
      <IconButton name="close" label="Close" {...button} onPress={onClose} />
      <Avatar user={sender ?? { id: message.senderId, displayName: name }} size={36} />
      <View style={styles.texts}>
        <Text weight="bold" size={15} numberOfLines={1} style={styles.white}>
          {name}
        </Text>
        {subtitle !== '' && (
          <Text size={12} numberOfLines={1} style={styles.quiet}>
            {subtitle}
          </Text>
        )}
      </View>
      <IconButton
        name="download"
        label="Save photo"
        {...button}
        onPress={() => savePhoto(conversationId, photo)}
      />
      <IconButton name="share" label="Share" {...button} onPress={() => shareFile(conversationId, photo)} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 8, paddingBottom: 6 },
  texts: { flex: 1 },
  white: { color: '#FFFFFF' },
  quiet: { color: 'rgba(255,255,255,0.8)' },
});
