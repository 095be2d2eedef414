/*
 * Changes some of the privacy settings and tells the user if that fails, so callers needn't check
 * a result.
 */
import type { PrivacySettings } from '@/core/records';
import { changePrivacy } from '@/core/stores/privacy';
import { inform } from '@/ui/overlays';

export async function savePrivacy(wanted: Partial<PrivacySettings>): Promise<void> {
  const result = await changePrivacy(wanted);
  if (!result.ok) await inform("Couldn't change that", result.message);
}
