/*
 * Loads a constellation's invite links and offers the actions on them: making, copying, sharing
 * and turning off. All work on the one cached list under `key`, which `make` and `turnOff` change
 * once the server has agreed, so a failure leaves the list as it was and only shows a message.
 */
import { useState } from 'react';
import { cx } from '@/core/api';
import type { ConstellationDetail, InviteLink } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { openShareSheet } from '@/core/device/share';
import { sameSession } from '@/core/late';
import { doSurely } from '@/core/lostAnswers';
import { askAgain, putAnswer, useServer } from '@/core/serverData';
import { cxSay } from '@/core/stores/constellations';
import { copyText } from '@/platform/copyText';
import type { LinkLifetime } from '@/rules/constellations';
import { constellationLink } from '@/rules/inviteLinks';
import { isSecondTap } from '@/ui/openScreen';
import { confirm } from '@/ui/overlays';
import { linkAddress } from './links';
import { makeLink } from './makeLink';

export type Links = ReturnType<typeof useLinks>;

/** The links that lead into a constellation, newest first, and what can be done with them. */
export function useLinks({ id: cid, name }: ConstellationDetail) {
  const key = ['invite links', cid];
  const { data: links, ...asked } = useServer(key, () => cx.links(cid));
  // A count and not a flag, since links of different lifetimes can be in the making at once: when
  // one of two is done, `busy` must stay true for the other.
  const [making, setMaking] = useState(0);

  async function make(lifetime: LinkLifetime) {
    if (isSecondTap(['invite link', cid, lifetime])) return;
    const current = sameSession();
    setMaking((count) => count + 1);
    const result = await makeLink(cid, lifetime);
    // Comes before both early returns, or a failure or a changed session would leave `busy` on for
    // good.
    setMaking((count) => count - 1);
    if (!current()) return;
    if (!result.ok) return cxSay(result.message);
    haptic.success();
    // The new link goes first, the place that the screen takes for the current link. If no list is
    // held yet, it starts one.
    await putAnswer<InviteLink[]>(key, (held = []) => [result.data, ...held]);
    // Those that hadn't come yet.
    askAgain(key);
  }

  async function copy(link: InviteLink) {
    if (!(await copyText(linkAddress(link)))) return cxSay("Couldn't copy the link.");
    haptic.light();
    cxSay('Link copied.');
  }

  async function share(link: InviteLink) {
    const url = linkAddress(link);
    const opened = await openShareSheet({
      title: `Join ${name} on Quivel`,
      message: `Join ${name} on Quivel: ${url}`,
      url,
      chooserTitle: 'Share link',
    });
    // Not every browser can share.
    if (!opened) await copy(link);
  }

  async function turnOff({ id, code }: InviteLink) {
    const isSure = await confirm({
      title: 'Turn off this link?',
      quote: constellationLink(code),
      message: 'Whoever has it can no longer join with it.',
      confirmLabel: 'Turn off',
      danger: true,
    });
    if (!isSure) return;
    const result = await doSurely(() => cx.revokeLink(cid, id));
    if (!result.ok) return cxSay(result.message);
    // Takes out just this link by id, so that one added meanwhile stays. Without a held list there
    // is nothing to change.
    await putAnswer<InviteLink[]>(key, (held) => held?.filter((link) => link.id !== id));
  }

  return { links, ...asked, busy: making > 0, make, copy, share, turnOff };
}
