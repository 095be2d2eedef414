import { useState } from 'react';
import { useStore } from '@/core/stores/store';
import { Backdrop } from '@/ui/Backdrop';
import { useLater } from '@/ui/Later';
import { Layer } from '@/ui/layers/Layer';

const loadCard = () => import('./NoticeCard');

/** What the team has to say to this user, one notice after the other. */
export function TeamNotice() {
  const notices = useStore((s) => s.notices);
  const [openId, setOpenId] = useState<string>();
  // The notice that is being read and answered stays, whatever comes in front of it meanwhile.
  const notice = notices.find(({ id }) => id === openId) ?? notices[0];
  const { loaded } = useLater(loadCard, notice !== undefined);
  if (!notice || !loaded) return null;
  if (notice.id !== openId) setOpenId(notice.id);
  return (
    <Layer level="teamNotice" modal label={`A message from the Quivel team. ${notice.body}`}>
      <Backdrop />
      <loaded.NoticeCard key={notice.id} notice={notice} />
    </Layer>
  );
}
