/*
 * Wraps the server's routes for the signed-in user's account, the team's notices, push
 * registration and the social features, tying each method, path and body to the type of its
 * result. A call resolves to an `ApiResult`, where `done` keeps just whether it worked and `field`
 * picks one member of the body. Calls inside `untold` hand over a function instead of a running
 * request, so nothing goes out until `untold` calls it.
 */
import { PLATFORM } from '../config';
import { path, request } from '../http';
import { untold } from '../patience';
import type {
  AccountDetails,
  Announcement,
  DeviceSession,
  Hang,
  NoticeItem,
  Report,
  SocialSnapshot,
  YearRecap,
} from '../records';
import { done, field } from './answers';

export const getAccount = () => request<AccountDetails>('GET', '/account');

/** A refusal may name the field that is wrong. */
export const changePassword = (currentPassword: string, newPassword: string, signOutOthers: boolean) =>
  request<unknown>('POST', '/account/password', { currentPassword, newPassword, signOutOthers });

export const resendConfirmEmail = () => done(request('POST', '/account/email/verify', {}));

/** Signing in again before `deleteAfter` keeps the account. */
export const deleteAccount = (password: string) =>
  request<{ deleteAfter: string }>('POST', '/account/delete', { password });

/**
 * Callers get the list itself: `field` lifts it out of `{ sessions: [...] }` and passes a failed
 * reply on unchanged.
 */
export const listSessions = () =>
  field(request<{ sessions: DeviceSession[] }>('GET', '/account/sessions'), 'sessions');

export const report = (details: Report) => done(request('POST', '/reports', details));

// Notices of the service's team

export const getNotices = () =>
  request<{ notices: NoticeItem[]; announcement: Announcement | null }>('GET', '/notices');

/**
 * The id goes through `path`, which encodes it, so that a slash inside can't start another
 * segment.
 */
export const noticeSeen = (id: string) => untold(() => done(request('POST', path`/notices/${id}/seen`)));

/**
 * Unlike `noticeSeen`, this starts at once and its failure comes back to the caller, who still
 * holds the text.
 */
export const noticeReply = (id: string, body: string) =>
  done(request('POST', path`/notices/${id}/reply`, { body }));

// Push notifications

export const registerPush = (
  token: string,
  preview: boolean,
  voipToken?: string | null,
  extra: { messageSound?: string; ringtone?: string } = {},
) =>
  untold(() =>
    done(
      request('PUT', '/devices/push', {
        token,
        platform: PLATFORM,
        preview,
        voipToken: voipToken || undefined,
        ...extra,
        features: ['constellations'],
      }),
    ),
  );

export const unregisterPush = () => untold(() => done(request('DELETE', '/devices/push')));

// Friends beyond the chat list

export const social = () => request<SocialSnapshot>('GET', '/social');

/** Without ids: every friend is told. */
export const hang = (userIds?: string[]) => request<Hang>('POST', '/social/hang', { userIds });

export const stopHang = () => done(request('DELETE', '/social/hang'));

export const shareBirthday = (share: boolean) => request<unknown>('PUT', '/social/birthday', { share });

export const yearInGlow = () => request<YearRecap>('GET', '/social/year');
