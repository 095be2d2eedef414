import { api } from '@/core/api';
import { sameSession } from '@/core/late';
import type { ProfilePatch, StatusPatch } from '@/core/records';
import { refreshMe } from '@/core/stores/account';
import { refreshStatus } from '@/core/stores/refresh';
import type { PickedPhoto } from '@/ui/photos/pickPhotos';

export type NewPicture = PickedPhoto | 'remove';

type Changes = {
  header?: NewPicture;
  profile?: ProfilePatch;
  status?: StatusPatch;
  photo?: NewPicture;
};

/**
 * Sends what changed, one after another and all of it, whatever fails on the way. Answers with the first failure's
 * message, or null.
 */
export async function saveProfile({ header, profile, status, photo }: Changes): Promise<string | null> {
  const current = sameSession();
  const steps = [
    header && (() => (header === 'remove' ? api.removeHeader() : api.setHeader(header))),
    profile && (() => api.updateProfile(profile)),
    status && (() => api.setMyStatus(status)),
    photo && (() => (photo === 'remove' ? api.removeAvatar() : api.setAvatar(photo))),
  ];
  let problem: string | null = null;
  for (const step of steps) {
    const result = await step?.();
    // Whoever has signed in meanwhile has a profile of their own.
    if (!current()) return null;
    if (result && !result.ok) problem ??= result.message;
  }
  await Promise.all([refreshMe(), refreshStatus()]);
  return problem;
}
