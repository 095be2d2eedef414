import { onNativeEvent, takeCallKitAnswer } from '@/core/device/native';
import { onForegroundChange } from '@/platform/foreground';
import { kickStuckAudio, onCallKitAudio, watchIdleAudioShape } from '@/platform/systemCalls';
import { diag } from './diagnostics';
import { openIncomingFromLink } from './links';
import { useCall } from './useCall';

/** Follows what is done on a call screen of the system's own, where there is one. */
export function followSystemScreen(): void {
  watchIdleAudioShape();
  onForegroundChange((front) => {
    if (front && useCall.getState().call) kickStuckAudio();
  });
  onNativeEvent('callAudio', ({ active }) => {
    diag(`callkit audio ${active === '1' ? 'on' : 'off'}`);
    onCallKitAudio(active === '1');
  });
  onNativeEvent('callAnswer', takeAnswer);
  // It may have opened the app.
  takeAnswer();
}

function takeAnswer() {
  const answer = takeCallKitAnswer();
  if (answer) openIncomingFromLink(answer.callId, true, answer.video === '1', true);
}
