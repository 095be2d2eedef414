import { goBack } from '@/ui/Screen';

/** Closes the profile, and opens something else in its place. */
export function leaveFor(open: () => void): void {
  goBack();
  open();
}
