import type { MyStatus } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { openEditProfile } from '@/navigation';
import { STATUS_LABEL } from '@/rules';
import { type ChoiceItem, changeChoices, chooseFrom } from '@/ui/overlays';
import { setStatus } from './setStatus';

type Status = MyStatus['status'];

const STATUSES: { key: Status; detail?: string }[] = [
  { key: 'online' },
  { key: 'away' },
  { key: 'dnd', detail: 'No notifications or sounds' },
  { key: 'invisible', detail: 'You look offline, but can use Quivel as usual' },
];

const itemsFor = (now: MyStatus | null): ChoiceItem[] => [
  ...STATUSES.map(({ key, detail }) => ({
    key,
    label: STATUS_LABEL[key],
    detail,
    checked: key === now?.status,
  })),
  {
    key: 'message',
    label: now?.statusText ? `Status message: ${now.statusText}` : 'Set a status message…',
    icon: 'pencil',
  },
  { key: 'profile', label: 'Edit profile', icon: 'user' },
];

const TITLE = 'Your status';

/** Lets the user choose how others see them, and leads to their status message and profile. */
export async function statusMenu(): Promise<void> {
  // It may only now be loaded, or be changed on another device of mine.
  const stop = useStore.subscribe(({ myStatus }, before) => {
    if (myStatus !== before.myStatus) changeChoices(TITLE, itemsFor(myStatus));
  });
  const chosen = await chooseFrom(itemsFor(useStore.getState().myStatus), TITLE);
  stop();
  const newStatus = STATUSES.find(({ key }) => key === chosen);
  if (newStatus) await setStatus(newStatus.key);
  else if (chosen) openEditProfile();
}
