/*
 * Lists who is banned, with who did it, how long ago and why, and a button that lifts the ban. The
 * parent asks the server and passes the outcome as `asked`, while `OutsiderList` draws the
 * loading, failed and empty states.
 */
import type { ReactElement } from 'react';
import type { Ban } from '@/core/constellationRecords';
import { firstNameOf, wholeName } from '@/core/format';
import type { useServer } from '@/core/serverData';
import { timeAgo } from '@/rules';
import { useNow } from '@/ui/clocks';
import { NightButton } from '@/ui/night/NightButton';
import { useBusy } from '@/ui/useBusy';
import { OutsiderCard, OutsiderList } from './OutsiderList';
import { unban } from './people';

type Props = {
  cid: string;
  asked: ReturnType<typeof useServer<{ bans: Ban[] }>>;
  footer?: ReactElement;
};

/**
 * `data` is taken out for its list; what remains, `problem` and `reload` among it, goes on as it
 * is.
 */
export const Bans = ({ cid, asked: { data, ...asked }, footer }: Props) => (
  <OutsiderList
    {...asked}
    people={data?.bans}
    nobody="Nobody's banned."
    render={(ban) => <Banned cid={cid} ban={ban} />}
    footer={footer}
  />
);

function Banned({ cid, ban }: { cid: string; ban: Ban }) {
  const { user, by, createdAt, reason } = ban;
  const now = useNow(60_000);
  const { busy, run } = useBusy();
  // Without a known person behind it, the line opens with "Banned". A missing reason is filtered
  // out below, so no dot is left hanging.
  const who = by ? `By ${firstNameOf(by)}` : 'Banned';
  return (
    <OutsiderCard
      user={user}
      line={[who, timeAgo(createdAt, now), reason].filter(Boolean).join(' · ')}
      right={
        <NightButton
          kind="quiet"
          label="Unban"
          accessibilityLabel={`Unban ${wholeName(user)}`}
          busy={busy}
          onPress={() => run(() => unban(cid, ban))}
        />
      }
    />
  );
}
