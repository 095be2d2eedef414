import { useState } from 'react';
import { NightModal } from '@/ui/night/NightModal';
import { Segmented } from '@/ui/night/Segmented';
import { FoundingFooter, FoundingForm } from './FoundingForm';
import { InviteFooter, InviteForm } from './InviteForm';
import { SheetContent } from './SheetContent';
import { useFounding } from './useFounding';
import { useInvite } from './useInvite';

const TABS = [
  { id: 'create', name: 'Create' },
  { id: 'join', name: 'Join with an invite' },
] as const;

type Tab = (typeof TABS)[number]['id'];

type Props = {
  initialTab: Tab;
  onClose: () => void;
  /** I'm in the constellation with this id. Whoever opened the sheet leads there. */
  onDone: (cid: string) => void;
};

/** Founds a constellation, or joins one by an invite. What was typed on one tab is there after a look at the other. */
export function CreateJoinSheet({ initialTab, onClose, onDone }: Props) {
  const [tab, setTab] = useState<Tab>(initialTab);
  const founding = useFounding(onDone);
  const invite = useInvite(onDone);

  function turnTo(next: Tab) {
    setTab(next);
    founding.setError(null);
    invite.setError(null);
  }

  const tabs = <Segmented label="Create or join" options={TABS} value={tab} onChange={turnTo} />;
  return tab === 'create' ? (
    <NightModal
      keeps
      top={58}
      accessibilityLabel="Create a constellation"
      onClose={onClose}
      footer={<FoundingFooter founding={founding} />}
    >
      <SheetContent isLonger={founding.isListed}>
        {tabs}
        <FoundingForm founding={founding} />
      </SheetContent>
    </NightModal>
  ) : (
    <NightModal
      keeps
      top={240}
      accessibilityLabel="Join with an invite"
      onClose={onClose}
      footer={<InviteFooter invite={invite} />}
    >
      <SheetContent>
        {tabs}
        <InviteForm invite={invite} />
      </SheetContent>
    </NightModal>
  );
}
