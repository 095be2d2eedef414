/*
 * Hands what useAudioRoute gives to a control button of the call.
 */
import { CtrlButton } from './CtrlButton';
import { useAudioRoute } from './useAudioRoute';

export function AudioRouteButton() {
  const { icon, label, pick } = useAudioRoute();
  return <CtrlButton icon={icon} label={label} onPress={pick} />;
}
