/*
 * Shows the header image and the profile photo with the unsaved edits already applied, and lets
 * both be changed. Each picture has three states in form.changes: absent for no change, 'remove',
 * or a newly picked one. What is drawn is worked out from that state and the saved picture, and
 * choosing only writes to the form.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { SessionUser } from '@/core/records';
import { Picture } from '@/platform/Picture';
import { Avatar } from '@/ui/avatars';
import { Text } from '@/ui/controls';
import { Icon } from '@/ui/Icon';
import { runChoice } from '@/ui/overlays';
import { chooseProfilePhoto } from '@/ui/photos/chooseProfilePhoto';
import { pickHeaderPhoto, tellNoCamera } from '@/ui/photos/pickPhotos';
import { useTheme } from '@/ui/theme';
import { ProfileHeaderImage } from '../profile/ProfileHeaderImage';
import { preparePicture } from './profileEdits';
import type { NewPicture } from './saveProfile';
import type { ProfileForm } from './useProfileForm';

const HEADER = 110;
/**
 * The photo is pulled up by half of this, 56, so that it straddles the header's lower edge.
 */
const PHOTO = 112;
/** On anything narrower, the photo leaves no room for the header's button beside it. */
const ROOMY = 390;

/**
 * Narrows the three states to a new picture or nothing. The result alone can't tell 'remove' from
 * no change, so callers also look at the raw value.
 */
const picked = (picture?: NewPicture) => (picture === 'remove' ? undefined : picture);

/** The head of the profile, as it will look. */
export function Pictures({ form, me }: { form: ProfileForm; me: SessionUser }) {
  const { c } = useTheme();
  const { width, fontScale } = useWindowDimensions();
  const { header, photo } = form.changes;
  // Null both before the profile is loaded and when it has no header.
  const held = form.profile.data?.header ?? null;

  // Going back to the night sky is offered for a new picture, or for a saved one that hasn't been
  // touched. After 'remove' there is nothing left to take away, so the entry is gone.
  const chooseHeader = () =>
    runChoice(
      [
        {
          key: 'library',
          label: 'Choose a picture',
          icon: 'photo',
          run: () =>
            preparePicture(async () => {
              // Coming back without a picture leaves an earlier edit standing.
              const picture = await pickHeaderPhoto();
              if (picture) form.edit({ header: picture });
            }),
        },
        (picked(header) || (!header && held)) && {
          key: 'remove',
          label: 'Use the night sky',
          icon: 'trash',
          // A saved header has to be marked for removal. Without one, only the new picture needs
          // dropping, and undefined puts the form back to no change.
          run: () => form.edit({ header: held ? 'remove' : undefined }),
        },
      ],
      'Header image',
    );

  const choosePhoto = () =>
    preparePicture(async () => {
      // The argument tells whether a photo is showing now: a new one, or the saved one if nothing
      // was changed. 'denied' is an answer too and must be caught first, or it would be stored as
      // the photo.
      const choice = await chooseProfilePhoto(!!picked(photo) || (!photo && !!me.avatarVersion));
      if (choice === 'denied') tellNoCamera();
      else if (choice) form.edit({ photo: choice });
    });

  const newHeader = picked(header);
  const newPhoto = picked(photo);
  // For the header, a new picture is drawn from its local uri, 'remove' gives null, and no change
  // gives the saved one. In the avatar branch a set photo can only be 'remove', hence the null
  // version; the name comes from the form, so the avatar follows what is typed. The header's
  // button moves to the top on narrow windows, measured against the font scale: at 1.2 the limit
  // is 468, so a window 430 wide has it above.
  return (
    <View>
      <View style={styles.header}>
        <ProfileHeaderImage
          userId={me.id}
          header={header ? (newHeader ? { version: 'new', focus: 50 } : null) : held}
          localUri={newHeader?.uri}
          height={HEADER}
        />
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Change header image"
          hitSlop={6}
          onPress={chooseHeader}
          style={({ pressed }) => [
            styles.change,
            width < ROOMY * fontScale ? styles.above : styles.below,
            pressed && styles.pressed,
          ]}
        >
          <Text size={12} weight="bold" style={styles.white}>
            Change header
          </Text>
        </Pressable>
      </View>
      <View style={styles.photo}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Change profile photo"
          onPress={choosePhoto}
          style={({ pressed }) => [styles.ring, { borderColor: c.bg }, pressed && styles.pressed]}
        >
          {newPhoto ? (
            <Picture source={{ uri: newPhoto.uri }} style={styles.picked} />
          ) : (
            <Avatar
              user={{
                ...me,
                avatarVersion: photo ? null : me.avatarVersion,
                displayName: form.now.displayName,
              }}
              size={PHOTO}
            />
          )}
        </Pressable>
        {/* Lets presses through to the photo, whose name says more. */}
        <View
          aria-hidden
          pointerEvents="none"
          style={[styles.badge, { backgroundColor: c.accent, borderColor: c.bg }]}
        >
          <Icon name="camera" size={15} color={c.accentInk} />
          <Text size={12} weight="bold" tone="accentInk">
            Edit
          </Text>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { borderRadius: 16, overflow: 'hidden' },
  change: {
    position: 'absolute',
    right: 8,
    minHeight: 32,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: 16,
    backgroundColor: 'rgba(20,12,10,0.72)',
  },
  above: { top: 8 },
  below: { bottom: 8 },
  white: { color: '#FFFFFF' },
  pressed: { opacity: 0.8 },
  photo: { alignSelf: 'center', marginTop: -PHOTO / 2 },
  ring: { borderWidth: 5, borderRadius: PHOTO },
  picked: { width: PHOTO, height: PHOTO, borderRadius: PHOTO / 2 },
  badge: {
    position: 'absolute',
    right: -8,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 28,
    paddingHorizontal: 9,
    borderRadius: 16,
    borderWidth: 2,
  },
});
