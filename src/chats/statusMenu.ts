import type { MyStatus } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { openEditProfile } from '@/navigation';
import { STATUS_LABEL } from '@/rules';
import { askUntil, type ChoiceItem, chooseFrom } from '@/ui/overlays';
import { setStatus } from './setStatus';

type Status = MyStatus['status'];

const STATUSES: { key: Status; detail?: string }[] = [
  { key: 'online' },
  { key: 'away' },
  { key: 'dnd', detail: 'No notifications or sounds' },
  { key: 'invisible', detail: 'You look offline, but can use Quivel as usual' },
];

/** Lets the user choose how others see them, and leads to their status message and profile. */
export async function statusMenu(): Promise<void> {
  const { status, statusText } = useStore.getState().myStatus ?? {};
  const profile: ChoiceItem[] = [
    {
      key: 'message',
      label: statusText ? `Status message: ${statusText}` : 'Set a status message…',
      icon: 'pencil',
    },
    { key: 'profile', label: 'Edit profile', icon: 'user' },
  ];
  const items = [
    ...STATUSES.map(({ key, detail }) => ({
      key,
      label: STATUS_LABEL[key],
      detail,
      checked: key === status,
    })),
    ...profile,
  ];
  // On another device of mine: the tick would stand at the old one.
  const onChanged = (run: () => void) =>
    useStore.subscribe(({ myStatus }) => status && myStatus?.status !== status && run());
  const chosen = await askUntil(onChanged, () => chooseFrom(items, 'Your status'));
  const newStatus = STATUSES.find(({ key }) => key === chosen);
  if (newStatus) await setStatus(newStatus.key);
  else if (chosen) openEditProfile();
}
