/*
 * Tells somebody who is signing up what their invite link does. A dead link comes first, whatever
 * name it has; without a name nothing shows.
 */
import { firstName } from '@/core/format';
import type { Inviter } from '@/friends/useInviter';
import { Notice } from '@/ui/controls';

export function InviterNotice({ inviter: { name, isDead } }: { inviter: Inviter }) {
  if (isDead) {
    return (
      <Notice tone="info">
        That invite link doesn't work anymore. You can still sign up and add your friend by username.
      </Notice>
    );
  }
  if (!name) return null;
  return (
    <Notice tone="good">
      {`${name} invited you. Sign up and you'll be friends with ${firstName(name)} right away.`}
    </Notice>
  );
}
