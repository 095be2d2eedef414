import { cx } from '@/core/api';
import { makeOnce, sinceNow } from '@/core/lostAnswers';
import { useSession } from '@/core/session';
import type { LinkLifetime } from '@/rules/constellations';

export function makeLink(cid: string, lifetime: LinkLifetime) {
  const myId = useSession.getState().user?.id;
  const isNew = sinceNow();
  return makeOnce(
    ['link', cid, lifetime],
    () => cx.addLink(cid, lifetime),
    async () => {
      const result = await cx.links(cid);
      if (!result.ok) return result;
      const link = result.data.links.find((one) => one.createdBy?.id === myId && isNew(one));
      return { ok: true, data: link && { link } };
    },
  );
}
