import { leaveForms } from '@/ui/unsavedForms';

const TO_TAB = /\/(chats|groups|friends|settings)?$/;

/** What a phone opens, as a tapped notification. Only a tab closes what lies above it. */
export const redirectSystemPath = ({ path, initial }: { path: string; initial: boolean }) =>
  initial || !TO_TAB.test(path)
    ? path
    : new Promise<string>((resolve) => leaveForms('', () => resolve(path)));
