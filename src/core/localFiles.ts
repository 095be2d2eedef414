import { freeFile } from '@/platform/localFile';
import { onSignOut } from './session';

const MOST = 60;

/** Oldest first. */
const files = new Map<string, string>();

/**
 * An attachment that was uploaded from here has this file on this device. It is drawn and played from there, at once
 * and without a request. The address belongs to this list from now on, which frees it.
 */
export function keepLocalFile(attachmentId: string, uri: string): void {
  files.set(attachmentId, uri);
  const [oldest] = files.keys();
  if (oldest !== undefined && files.size > MOST) forgetLocalFile(oldest);
}

export const localFileOf = (attachmentId: string): string | undefined => files.get(attachmentId);

/** It can't be read any more, or its attachment was never sent. */
export function forgetLocalFile(attachmentId: string): void {
  const uri = files.get(attachmentId);
  if (uri === undefined) return;
  files.delete(attachmentId);
  freeFile(uri);
}

onSignOut(() => [...files.keys()].forEach(forgetLocalFile));
