import { noteLink } from '@/ui/AfterLink';
import { leaveForms } from '@/ui/unsavedForms';

const TO_TAB = /\/(chats|groups|friends|settings)?$/;

/** What a phone opens, as a link or a tapped notification. Only a tab closes what lies above it. */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }) {
  if (initial) return path;
  noteLink();
  return TO_TAB.test(path) ? new Promise<string>((resolve) => leaveForms('', () => resolve(path))) : path;
}
