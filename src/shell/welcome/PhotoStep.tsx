/*
 * Offers a profile photo and a short status as the first step. `useProfilePhoto` chooses, uploads
 * and reports the photo at once, whereas the status is only passed up through `onStatus` and sent
 * by the parent when the user goes on. Both are held by the parent, so they outlast the step.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/core/api';
import { firstNameOf } from '@/core/format';
import type { SessionUser } from '@/core/records';
import { refreshMe } from '@/core/stores/account';
import type { Outcome } from '@/friends/adding/useSend';
import { STATUS_TEXT_MAX } from '@/rules';
import { Avatar } from '@/ui/avatars';
import { Button, Field, Notice, Text } from '@/ui/controls';
import { chooseProfilePhoto } from '@/ui/photos/chooseProfilePhoto';
import { tellNoCamera } from '@/ui/photos/pickPhotos';
import { useTheme } from '@/ui/theme';
import { Heading } from './Heading';

export function useProfilePhoto() {
  const [busy, setBusy] = useState(false);
  const [notice, setNotice] = useState<Outcome | null>(null);

  // Busy covers only the upload and the refresh after it, not the time spent choosing.
  async function choose() {
    const photo = await chooseProfilePhoto();
    if (photo === 'denied') return tellNoCamera();
    // Without a new photo nothing is sent, and an earlier notice stays as it was.
    if (!photo || photo === 'remove') return;
    setBusy(true);
    setNotice(null);
    const result = await api.setAvatar(photo);
    // Awaited before busy ends, so the button says "Saving…" until the account has been asked for
    // again. Its label depends on `avatarVersion`.
    if (result.ok) await refreshMe();
    setBusy(false);
    setNotice(result.ok ? { tone: 'good', text: 'Looking good!' } : { tone: 'danger', text: result.message });
  }
  return { busy, notice, choose };
}

type Props = {
  user: SessionUser;
  photo: ReturnType<typeof useProfilePhoto>;
  status: string;
  onStatus: (status: string) => void;
  onNext: () => void;
};

export function PhotoStep({ user, photo: { busy, notice, choose }, status, onStatus, onNext }: Props) {
  const { c } = useTheme();
  const label = user.avatarVersion ? 'Change profile photo' : 'Add a profile photo';
  return (
    <>
      <Heading
        title={`Welcome to Quivel, ${firstNameOf(user)}!`}
        text="Let’s make it feel like you. This takes about a minute."
      />
      <View style={styles.photo}>
        <View style={[styles.ring, { borderColor: c.accentSoft }]}>
          <Avatar user={user} size={104} />
        </View>
        <Button compact label={busy ? 'Saving…' : label} icon="camera" busy={busy} onPress={choose} />
        <Text size={14} tone="muted" style={styles.centred}>
          Friends see it in chats and calls. You can change it any time.
        </Text>
        {notice && <Notice tone={notice.tone}>{notice.text}</Notice>}
      </View>
      <Field
        label="What are you up to? (optional)"
        placeholder="Grinding ranked tonight"
        maxLength={STATUS_TEXT_MAX}
        value={status}
        onChangeText={onStatus}
        returnKeyType="next"
        onSubmitEditing={onNext}
      />
    </>
  );
}

/**
 * Around an avatar of 104 the ring measures 104 + 2 × 4 = 112. Its radius of 60 is more than half
 * of that, which makes it a full circle.
 */
const styles = StyleSheet.create({
  photo: { alignItems: 'center', gap: 12 },
  ring: { borderWidth: 4, borderRadius: 60 },
  centred: { textAlign: 'center' },
});
