import { startOngoingCall } from '@/core/device/native';
import type { Call } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { chatTitle, inSentence } from '@/rules';
import { useCall } from './useCall';

/** Lets the phone hold the microphone for a call, and show it outside the app. */
export const showOngoing = ({ id, conversationId }: Call, video: boolean): void =>
  startOngoingCall(id, conversationId, titleOf(conversationId), video);

function titleOf(chatId: string) {
  const { voice } = useCall.getState();
  if (voice) return `${inSentence(voice.nebulaName)} · ${voice.constellationName}`;
  const chat = useStore.getState().conversations[chatId];
  return chat ? chatTitle(chat) : 'Quivel call';
}
