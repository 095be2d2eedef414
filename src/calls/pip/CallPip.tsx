import { useEffect } from 'react';
import { useWindowDimensions } from 'react-native';
import { isInPip, onNativeEvent, setPipCall } from '@/core/device/native';
import { loadCalls } from '@/loaders';
import { onForegroundChange } from '@/platform/foreground';
import { Later } from '@/ui/Later';
import { Layer } from '@/ui/layers';
import { useCall } from '../engine/useCall';
import { featured } from './featured';
import { useSmallWindow } from './useSmallWindow';

/** Lets the phone show a call in a small window above other apps, and fills that window while it's there. */
export function CallPip() {
  const isInCall = useCall((s) => s.call !== null);
  useAnnouncement(isInCall);
  useFollowingWindow();
  const isSmall = useSmallWindow((s) => s.is);
  if (!isInCall || !isSmall) return null;
  return (
    <Layer level="pictureInPicture" modal>
      <Later load={loadCalls}>{({ PipView }) => <PipView />}</Later>
    </Layer>
  );
}

const SHAPES = { screen: [16, 9], camera: [9, 16], face: [1, 1] } as const;

function useAnnouncement(isInCall: boolean) {
  const video = useCall((s) => featured(s.tiles).video);
  useEffect(() => {
    if (isInCall) setPipCall(true, ...SHAPES[video ?? 'face']);
    else setPipCall(false);
  }, [isInCall, video]);
  useEffect(() => () => setPipCall(false), []);
}

/** The phone tells when the window turns small, but not always: its size and the app's state say so too. */
function useFollowingWindow() {
  const { width, height } = useWindowDimensions();
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked anew for each size
  useEffect(look, [width, height]);
  useEffect(() => {
    const stops = [
      onNativeEvent('pipChanged', ({ inPip }) => useSmallWindow.setState({ is: String(inPip) === 'true' })),
      onForegroundChange(look),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
}

const look = () => useSmallWindow.setState({ is: isInPip() });
