/*
 * Shows the state of the form's two loads, the profile and the status, above the fields. They run
 * and fail independently, so a spinner and a notice, or two notices, can be there together, and
 * each notice retries only its own load.
 */
import { StyleSheet, View } from 'react-native';
import { useAfter } from '@/ui/clocks';
import { Button, Notice, Spinner } from '@/ui/controls';
import { SKELETON_DELAY_MS } from '@/ui/Skeleton';
import type { ProfileForm } from './useProfileForm';

/** Says what is still on its way, and what didn't come. */
export function LoadState({ form: { profile, status } }: { form: ProfileForm }) {
  // A load is under way while it has neither data nor a failure. With the profile failed and the
  // status pending, the spinner shows beside the profile's notice.
  const isLoading = (!profile.data && !profile.failed) || (!status.data && !status.failed);
  return (
    <>
      {isLoading && <Loading />}
      {profile.failed && (
        <Missing
          text={`Your profile couldn't be loaded. ${profile.failed.message}`}
          onTryAgain={profile.reload}
        />
      )}
      {status.failed && (
        <Missing
          text="Your status couldn't be loaded. Check your connection and try again."
          onTryAgain={status.reload}
        />
      )}
    </>
  );
}

/** Lies over the header's picture, so that nothing moves when it goes. */
const Loading = () => (
  <View role="progressbar" aria-label="Loading" pointerEvents="none" style={styles.over}>
    {useAfter(SKELETON_DELAY_MS) && <Spinner color="#FFFFFF" />}
  </View>
);

const Missing = ({ text, onTryAgain }: { text: string; onTryAgain: () => void }) => (
  <View style={styles.part}>
    <Notice>{text}</Notice>
    <Button compact kind="secondary" icon="refresh" label="Try again" onPress={onTryAgain} />
  </View>
);

/**
 * The zIndex keeps the spinner above the pictures, which come later in the tree and would
 * otherwise cover it.
 */
const styles = StyleSheet.create({
  part: { gap: 10, paddingBottom: 16 },
  over: { position: 'absolute', top: 14, left: 30, zIndex: 1 },
});
