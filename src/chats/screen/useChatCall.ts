import { useCall } from '@/calls/engine/useCall';
import type { Call } from '@/core/records';
import { useSession } from '@/core/session';
import { useStore } from '@/core/stores/store';
import type { ShownChat } from './shownChat';

export type ChatCall = {
  /** It rings or runs. */
  running: Call | undefined;
  /** I'm in it, here or on another device. */
  joined: boolean;
  elsewhere: boolean;
  canRingSome: boolean;
};

/** How a chat's call stands, as far as its controls depend on it. */
export function useChatCall({ id, kind, memberCount }: ShownChat): ChatCall {
  const held = useStore((s) => s.calls[id]);
  const isLeft = useCall((s) => s.leaving !== null && s.leaving === held?.id);
  const running = isLeft ? undefined : held;
  const me = useSession((s) => s.user?.id);
  const current = useCall((s) => s.call?.id);
  const joined = running?.members.some(({ userId, state }) => userId === me && state === 'joined') ?? false;
  return {
    running,
    joined,
    elsewhere: joined && running?.status === 'ongoing' && current !== running.id,
    canRingSome: kind === 'group' && !running && memberCount > 2,
  };
}
