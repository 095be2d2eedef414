import { StyleSheet } from 'react-native';
import { IconButton } from '@/ui/controls';
import { call } from '@/ui/theme';
import { hangUp } from './engine/leave';
import { setCamera } from './engine/media';
import { useCall } from './engine/useCall';
import { useMicButton } from './useMicButton';

/** How I'm heard and seen in the call, and the way out of it, in a row of something else. */
export const OwnButtons = () => (
  <>
    <CameraButton />
    <MuteButton />
    <IconButton
      name="hangup"
      label="Hang up"
      color={call.ink}
      fill={call.ink}
      onPress={hangUp}
      style={styles.hangUp}
    />
  </>
);

/** Only while it's on: nobody is seen without knowing it. */
function CameraButton() {
  const cameraOn = useCall((s) => s.cameraOn);
  if (!cameraOn) return null;
  return (
    <IconButton
      name="video"
      label="Turn camera off"
      color={call.buttonOnInk}
      box={40}
      onPress={() => setCamera(false)}
      style={[styles.round, styles.lit]}
    />
  );
}

function MuteButton() {
  const mic = useMicButton();
  const micOn = mic.name === 'mic';
  return (
    <IconButton
      {...mic}
      color={micOn ? call.ink : call.buttonOnInk}
      box={40}
      style={[styles.round, micOn ? styles.plain : styles.lit]}
    />
  );
}

const styles = StyleSheet.create({
  round: { borderRadius: 20 },
  plain: { backgroundColor: call.button },
  lit: { backgroundColor: '#FCEBDD' },
  hangUp: { width: 52, height: 40, borderRadius: 20, backgroundColor: call.hangup },
});
