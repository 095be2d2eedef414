import { authHeaders, path, url } from '@/core/http';
import { onSignOut, useSession } from '@/core/session';
import { forgetPictures } from '@/platform/pictureCache';
import type { PictureSource } from '@/platform/pictureProps';

/** A picture that the server shows only to whoever is signed in. */
export type AuthImageSource = PictureSource & { headers: Record<string, string> };

const kept = new Map<string, AuthImageSource>();

onSignOut(() => {
  kept.clear();
  forgetPictures();
});

/**
 * One source object for each picture and session, because the picture view loads anew for every other object.
 * The cache key names the version, so a new picture is never shown as the old one.
 */
export function authImage(at: string, cacheKey: string): AuthImageSource {
  const headers = authHeaders();
  const last = kept.get(cacheKey);
  if (last && last.headers.Authorization === headers.Authorization) return last;
  const source = { uri: url(at), headers, cacheKey, leavesNoFile: !useSession.getState().isKept };
  kept.set(cacheKey, source);
  return source;
}

export const avatarSource = (userId: string, version: string) =>
  authImage(path`/avatars/${userId}/${version}`, `avatar-${userId}-${version}`);

export const groupPhotoSource = (conversationId: string, version: string) =>
  authImage(path`/conversations/${conversationId}/photo/${version}`, `group-${conversationId}-${version}`);

/** The picture over somebody's profile. */
export const headerSource = (userId: string, version: string) =>
  authImage(path`/headers/${userId}/${version}`, `header-${userId}-${version}`);

export const gameCoverSource = (cover: string) =>
  authImage(path`/games/cover/${cover}`, `game-cover-${cover}`);
