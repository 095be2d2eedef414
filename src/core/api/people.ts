/*
 * Builds the HTTP calls that concern people: profiles, the caller's own status and privacy,
 * friends and blocks, and links that make friends. The functions keep no state. Each picks a
 * method, an address and a body, hands them to request or upload, and returns the promise it gets.
 * Ids and codes that belong in an address go through the path tag, and optional or typed text goes
 * through query. Where a caller wants one member of the answer, field is told its name; done takes
 * calls whose answer has no type here.
 */
import type { FriendStream } from '@/rules';
import { path, request, type UploadFile, upload } from '../http';
import type {
  ActivityList,
  Audience,
  FriendLink,
  FriendLinkPreview,
  FriendsLists,
  Mutuals,
  MyStatus,
  OnlineAlertsMode,
  PrivacySettings,
  ProfilePatch,
  ProfileView,
  StatusPatch,
  UserSearchHit,
} from '../records';
import { done, field, query } from './answers';

// Profiles

/** With an audience: my profile as they see it. */
export const getMyProfile = (as?: Audience) =>
  request<ProfileView>('GET', `/users/me/profile${query({ as })}`);

export const getProfile = (userId: string) => request<ProfileView>('GET', path`/users/${userId}/profile`);

export const updateProfile = (patch: ProfilePatch) => request<unknown>('PATCH', '/users/me/profile', patch);

/**
 * A null nickname is sent as null in the body, which is not the same as leaving the member out.
 */
export const setNickname = (userId: string, nickname: string | null) =>
  request<unknown>('PUT', path`/users/${userId}/nickname`, { nickname });

/**
 * A file goes through upload instead of request. The address is the one that removeAvatar deletes.
 */
export const setAvatar = (file: UploadFile) => upload<unknown>('PUT', '/users/me/avatar', file);

export const setHeader = (file: UploadFile) => upload<unknown>('PUT', '/users/me/header', file);

export const removeAvatar = () => request<unknown>('DELETE', '/users/me/avatar');

export const removeHeader = () => request<unknown>('DELETE', '/users/me/header');

export const getMutuals = (userId: string) => request<Mutuals>('GET', path`/users/${userId}/mutuals`);

/**
 * The query is joined on after the tagged template, so it isn't treated as one of the path's
 * values.
 */
export const getActivity = (userId: string, as?: Audience) =>
  request<ActivityList>('GET', path`/users/${userId}/activity` + query({ as }));

// My status and privacy

export const getMyStatus = () => request<MyStatus>('GET', '/users/me/status');

/**
 * Takes a patch, but the answer has the type of the whole status, so a caller can replace what it
 * holds instead of merging.
 */
export const setMyStatus = (patch: StatusPatch) => request<MyStatus>('PATCH', '/users/me/status', patch);

export const getPrivacy = () => request<PrivacySettings>('GET', '/users/me/settings');

export const setPrivacy = (patch: Partial<PrivacySettings>) =>
  request<PrivacySettings>('PATCH', '/users/me/settings', patch);

// Friends

export const listFriends = () => request<FriendsLists>('GET', '/friends');

export const searchUsers = (text: string) =>
  field(request<{ results: UserSearchHit[] }>('GET', `/users/search${query({ q: text })}`), 'results');

/** "accepted" when the request made the two friends at once. */
export const sendFriendRequest = (username: string) =>
  request<{ status: string }>('POST', '/friends/requests', { username });

/**
 * The id is the other person's, not one of the request itself. removeFriendRequest builds its
 * address from the same id.
 */
export const acceptFriendRequest = (userId: string) =>
  done(request('POST', path`/friends/requests/${userId}/accept`));

/** Declines a received request, or takes back a sent one. */
export const removeFriendRequest = (userId: string) =>
  done(request('DELETE', path`/friends/requests/${userId}`));

export const removeFriend = (userId: string) => done(request('DELETE', path`/friends/${userId}`));

export const blockUser = (userId: string) => done(request('POST', path`/blocks/${userId}`));

export const unblockUser = (userId: string) => done(request('DELETE', path`/blocks/${userId}`));

/**
 * The answer may hold a mode, null or nothing at all, so a caller has to cope with all three.
 */
export const setOnlineAlert = (userId: string, on: boolean) =>
  request<{ mode?: OnlineAlertsMode | null }>('PUT', path`/friends/${userId}/online-alert`, { on });

/** Who of them streams elsewhere, and whose streams I want to hear nothing of. */
export const friendsLive = () =>
  request<{ streams: FriendStream[]; mutedLive?: string[] | null }>('GET', '/connections/friends-live');

/**
 * Sends the wished state, not a toggle: false lifts the mute again.
 */
export const muteLiveAlerts = (userId: string, muted: boolean) =>
  done(request('PUT', path`/connections/muted-live/${userId}`, { muted }));

export const inviteFriend = (email: string) => done(request('POST', '/friends/invite', { email }));

// Friend links

export const myFriendLink = () => request<FriendLink>('GET', '/friends/link');

/**
 * Answers with the same type as myFriendLink, so the new link needs no second call.
 */
export const resetFriendLink = () => request<FriendLink>('POST', '/friends/link/reset', {});

export const previewFriendLink = (code: string) =>
  request<FriendLinkPreview>('GET', path`/friends/link/${code}`);

export const acceptFriendLink = (code: string) =>
  request<unknown>('POST', path`/friends/link/${code}/accept`, {});

/** Works before sign-in. */
export const friendLinkInfo = (code: string) =>
  request<{ displayName: string }>('GET', path`/i/${code}/info`, undefined, { auth: false });
