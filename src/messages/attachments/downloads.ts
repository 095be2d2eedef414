/*
 * Fetches attachments to the device, then shares them or puts photos in the gallery. Both ways
 * note the session first and look again after waiting, so a file that arrives after signing out is
 * neither shared nor saved, and its failure isn't told.
 */
import { APP_SETTINGS } from '@/core/config';
import { authHeaders, STORAGE_FULL } from '@/core/http';
import { keepRunning } from '@/core/keepRunning';
import { sameSession } from '@/core/late';
import type { Attachment } from '@/core/records';
import { onSignOut } from '@/core/session';
import { hasRoomFor } from '@/platform/diskSpace';
import {
  addToGallery,
  download,
  forgetDownloads,
  hasGallery,
  mayAddPhotos,
  share,
} from '@/platform/downloads';
import { inform } from '@/ui/overlays';
import { savedName, savedPhotoName } from './fileNames';
import { attachmentUrl } from './sources';

// Registered once, when the module is first loaded.
onSignOut(forgetDownloads);

/**
 * Asked only after a failure: too little room for the file's size is taken as the cause, anything
 * else as the connection.
 */
const whyNot = ({ size }: Attachment) =>
  hasRoomFor(size) ? 'Check your connection and try again.' : STORAGE_FULL;

const fetchFile = (conversationId: string, attachment: Attachment, variant: 'file' | 'full') =>
  download({
    id: attachment.id,
    name: variant === 'full' ? savedPhotoName(attachment.name) : savedName(attachment.name),
    url: attachmentUrl(conversationId, attachment, variant),
    headers: authHeaders(),
  });

/** Fetches the file and opens the share sheet, or saves it in a browser. A failure is told here. */
export async function shareFile(conversationId: string, attachment: Attachment): Promise<void> {
  // Taken before the first await, or it would note whichever session is there afterwards.
  const current = sameSession();
  const finished = keepRunning();
  try {
    const file = await fetchFile(conversationId, attachment, attachment.kind === 'image' ? 'full' : 'file');
    if (current()) await share(file, attachment.name);
  } catch {
    if (current()) inform("Couldn't get the file", whyNot(attachment));
  } finally {
    // Runs on success, failure and early return alike, so keepRunning is always ended.
    finished();
  }
}

export async function savePhoto(conversationId: string, photo: Attachment): Promise<void> {
  const current = sameSession();
  const finished = keepRunning();
  try {
    // Asked before fetching, so a refusal costs no download.
    if (!(await mayAddPhotos())) {
      inform('Not allowed', `Allow Quivel to save photos in ${APP_SETTINGS}.`);
      return;
    }
    const file = await fetchFile(conversationId, photo, 'full');
    if (!current()) return;
    await addToGallery(file);
    // Where there is no gallery, nothing is said.
    if (hasGallery) inform('Saved', 'The photo is in your gallery.');
  } catch {
    if (current()) inform("Couldn't save the photo", whyNot(photo));
  } finally {
    finished();
  }
}
