import { useState } from 'react';
import { useStore } from '@/core/stores/store';
import { Backdrop } from '@/ui/Backdrop';
import { Layer } from '@/ui/layers/Layer';
import { NoticeCard } from './NoticeCard';

/** What the team has to say to this user, one notice after the other. */
export function TeamNotice() {
  const notices = useStore((s) => s.notices);
  const [openId, setOpenId] = useState<string>();
  // The notice that is being read and answered stays, whatever comes in front of it meanwhile.
  const notice = notices.find(({ id }) => id === openId) ?? notices[0];
  if (!notice) return null;
  if (notice.id !== openId) setOpenId(notice.id);
  return (
    <Layer level="teamNotice" modal label={`A message from the Quivel team. ${notice.body}`}>
      <Backdrop />
      <NoticeCard key={notice.id} notice={notice} />
    </Layer>
  );
}
