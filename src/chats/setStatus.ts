/*
 * Saves the chosen status through `change`, which gets the new value together with the request,
 * and tells the user when that fails.
 */
import { api } from '@/core/api';
import type { MyStatus } from '@/core/records';
import { myStatusPlace } from '@/core/stores/people';
import { change } from '@/core/unsaved';
import { inform } from '@/ui/overlays';

export async function setStatus(status: MyStatus['status']): Promise<void> {
  const result = await change(myStatusPlace, { status }, () => api.setMyStatus({ status }));
  if (!result.ok) await inform("Couldn't change your status", result.message);
}
