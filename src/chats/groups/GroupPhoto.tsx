import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { whileSignedIn } from '@/core/late';
import type { Conversation } from '@/core/records';
import { patchConversation } from '@/core/stores/chats';
import { GroupAvatar } from '@/ui/avatars';
import { Button } from '@/ui/controls';
import { inform } from '@/ui/overlays';
import { pickSquarePhoto } from '@/ui/photos/pickPhotos';

export function GroupPhoto({ chat }: { chat: Conversation }) {
  const [busy, setBusy] = useState(false);
  const { id, photoVersion } = chat;

  const choose = async () => {
    const photo = await pickSquarePhoto();
    if (!photo || photo === 'denied') return;
    setBusy(true);
    const result = await whileSignedIn(api.setGroupPhoto(id, photo));
    setBusy(false);
    if (result.ok) patchConversation(id, { photoVersion: result.data.photoVersion });
    else await inform("Couldn't change the photo", result.message);
  };
  const remove = async () => {
    setBusy(true);
    const result = await whileSignedIn(api.deleteGroupPhoto(id));
    setBusy(false);
    if (result.ok) patchConversation(id, { photoVersion: null });
    else await inform("Couldn't remove the photo", result.message);
  };

  return (
    <View style={styles.column}>
      <GroupAvatar chat={chat} size={104} />
      <View style={styles.buttons}>
        <Button
          compact
          kind="secondary"
          icon="camera"
          label={photoVersion ? 'Change photo' : 'Add photo'}
          busy={busy}
          onPress={choose}
        />
        {photoVersion && <Button compact kind="ghost" label="Remove" disabled={busy} onPress={remove} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 14, paddingTop: 8, paddingBottom: 20 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 4 },
});
