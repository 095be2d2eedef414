/*
 * Lines up six buttons, of which mute, camera and audio each read their own state through a hook,
 * so a change there needn't draw the whole bar again. Choosing a video and leaving are handed in
 * by the caller. `wide` goes to each button and also decides whether the bar is fixed to the foot
 * of the screen or takes its place in the layout.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { setCamera } from '@/calls/engine/media';
import { useCall } from '@/calls/engine/useCall';
import { useMyId } from '@/calls/screen/callFacts';
import { useAudioRoute } from '@/calls/screen/useAudioRoute';
import { useMicButton } from '@/calls/useMicButton';
import type { WatchState } from '@/core/records';
import { canControlWatch } from '@/rules';
import { N } from '@/ui/night/palette';
import { StageButton } from './StageButton';

type Props = {
  wide: boolean;
  /** The video that is watched together. */
  watch: WatchState | null;
  /** Picks one, or another one. */
  onVideo: () => void;
  onLeave: () => void;
};

/** What I do in the call, along the foot of the stage. */
export function StageControls({ wide, watch, onVideo, onLeave }: Props) {
  const { bottom } = useSafeAreaInsets();
  const nebulaName = useCall((s) => s.voice?.nebulaName);
  // At least 22 stay free below the buttons on a phone: an inset of 0 gives 14 + 8, one of 34
  // gives 42.
  const foot = wide ? styles.wide : [styles.phone, { paddingBottom: Math.max(bottom, 14) + 8 }];
  // With `box-none` only the buttons take touches; those in the gaps go to what lies beneath.
  return (
    <View pointerEvents="box-none" style={[styles.bar, foot]}>
      <MuteButton wide={wide} />
      <CameraButton wide={wide} />
      <AudioButton wide={wide} />
      <StageButton
        disabled
        kind="dashed"
        icon="screen"
        label="Share"
        name="Share your screen (coming later on phones)"
        wide={wide}
      />
      <WatchButton wide={wide} watch={watch} onVideo={onVideo} />
      <StageButton
        kind="red"
        icon="hangup"
        label="Leave"
        name={`Leave ${nebulaName}`}
        onPress={onLeave}
        wide={wide}
      />
    </View>
  );
}

type ButtonProps = Pick<Props, 'wide'>;

function MuteButton({ wide }: ButtonProps) {
  // The hook's `name` is the icon and its `label` the spoken text, so the two change places here.
  const { name, label, ...mic } = useMicButton();
  return <StageButton icon={name} label="Mute" name={label} {...mic} wide={wide} />;
}

function CameraButton({ wide }: ButtonProps) {
  const cameraOn = useCall((s) => s.cameraOn);
  // The icon shows how the camera is now, the spoken name what a press will do.
  return (
    <StageButton
      icon={cameraOn ? 'video' : 'videoOff'}
      label="Camera"
      name={cameraOn ? 'Turn camera off' : 'Turn camera on'}
      onPress={() => setCamera(!cameraOn)}
      wide={wide}
    />
  );
}

function AudioButton({ wide }: ButtonProps) {
  const { icon, label, pick } = useAudioRoute();
  return <StageButton icon={icon} label="Audio" name={label} onPress={pick} wide={wide} />;
}

function WatchButton({ wide, watch, onVideo }: Pick<Props, 'wide' | 'watch' | 'onVideo'>) {
  const meId = useMyId() ?? '';
  // Anybody may start a video when there is none. Whoever may not steer a running one keeps the
  // button at full strength, but without a callback.
  const maySteer = !watch || canControlWatch(watch, meId);
  const name = watch ? `Watching together${maySteer ? ': change the video' : ''}` : 'Watch a video together';
  return (
    <StageButton
      kind="amber"
      icon="watch"
      label="Watch"
      name={name}
      onPress={maySteer ? onVideo : undefined}
      wide={wide}
    />
  );
}

/**
 * Six buttons of 54, five gaps of 4 and twice 10 at the sides make 364, so on a phone 360 wide the
 * buttons shrink a little.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', paddingTop: 14, paddingHorizontal: 10 },
  phone: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    justifyContent: 'space-evenly',
    gap: 4,
    borderTopWidth: 1,
    borderTopColor: N.line,
    backgroundColor: N.bg,
  },
  // Without a ground of its own, it lies over nothing that can be pressed, too.
  wide: { justifyContent: 'center', gap: 14, paddingBottom: 22 },
});
