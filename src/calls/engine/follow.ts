import { playSound } from '@/core/device/sounds';
import type { Call } from '@/core/records';
import { useSession } from '@/core/session';
import { usePhonePrefs } from '@/core/stores/phonePrefs';
import { refreshConversations } from '@/core/stores/refresh';
import { useStore } from '@/core/stores/store';
import { chatTitle, inSentence } from '@/rules';
import { DROPPED, endCallHere, MOVED } from './leave';
import { nameOf } from './names';
import { useCall } from './useCall';
import { currentVisit, stopRinging } from './visit';

export const isOver = ({ status }: Call): boolean => ['ended', 'missed', 'declined'].includes(status);

export function hasMe({ members }: Call): boolean {
  const me = useSession.getState().user?.id;
  return members.some(({ userId, state }) => userId === me && state === 'joined');
}

/** The server told of the call that I'm in. */
export function follow(call: Call) {
  const { voice, call: held } = useCall.getState();
  const visit = currentVisit();
  const me = useSession.getState().user?.id;
  const others = call.members.filter(({ userId }) => userId !== me);
  const hasMoved = call.conversationId !== held?.conversationId;
  if (hasMoved && !useStore.getState().conversations[call.conversationId]) refreshConversations();
  useCall.setState({ call });
  if (visit && !others.some(({ state }) => state === 'ringing')) stopRinging(visit);

  if (isOver(call))
    return endCallHere(
      wordsForEnd(
        call,
        others.map(({ userId }) => userId),
      ),
    );
  if (call.status !== 'ongoing' || hasMe(call)) return;
  if (voice && visit?.room) endCallHere(`You're no longer in ${inSentence(voice.nebulaName)}.`);
  else if (!visit?.room) endCallHere(MOVED);
}

/** The call as the store holds it, which also knows what was missed while the connection was lost. */
export async function followMine(): Promise<void> {
  const held = useCall.getState().call;
  const now = () => Object.values(useStore.getState().calls).find(({ id }) => id === held?.id);
  const call = now();
  if (!held || call === held) return;
  if (call) return follow(call);
  // It's over. If that was heard live, it is being told with its reason.
  await Promise.resolve();
  const mine = useCall.getState();
  if (mine.call === held && !now()) endCallHere(mine.lostAt === null ? undefined : DROPPED);
}

function wordsForEnd(call: Call, others: string[]): string | undefined {
  const me = useSession.getState().user?.id;
  const chat = useStore.getState().conversations[call.conversationId];
  // It goes on without me: I was taken out of its group.
  if (chat && !call.members.some(({ userId }) => userId === me)) {
    return `You're no longer in ${inSentence(chatTitle(chat))}.`;
  }
  if (call.endReason === 'alone') return 'The call ended because nobody else was in it for 7 minutes.';
  if (currentVisit()?.isBroken) return DROPPED;
  const [other] = others;
  const isMine = call.callerId === me;
  if (!isMine || call.answeredAt || !other || others.length > 1) return undefined;
  if (usePhonePrefs.getState().sounds) playSound('noAnswer');
  // They did something about it, perhaps with some words, which stand in the chat.
  if (call.status === 'declined') return undefined;
  return `${nameOf(other)} didn't pick up.`;
}
