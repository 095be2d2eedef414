import type { AskedPermission } from './askedPermission';
import { allowToFillScreen } from './fullScreenCalls.web';
import { askToNotify } from './notificationPermission';

/** A page can't open its settings in the browser: it asks for what is wanted there. */
export async function openAppSettings(wanted?: AskedPermission): Promise<void> {
  if (wanted === 'notifications') await askToNotify();
  if (wanted === 'fullScreenCalls') allowToFillScreen();
}
