import { create } from 'zustand';
import { api } from '@/core/api';
import { isRefusal } from '@/core/http';
import { onLive } from '@/core/live/bus';
import { keepLocalFile } from '@/core/localFiles';
import type { Attachment } from '@/core/records';
import { retrying } from '@/core/retrying';
import { onSignOut, useSession } from '@/core/session';
import {
  changeWriting,
  type PickedFile,
  type UploadItem,
  useWriting,
  writingIn,
} from '@/core/stores/writing';
import { share } from '@/platform/downloads';
import { takenSince } from '@/platform/leftPhoto';
import { freeFile } from '@/platform/localFile';
import {
  ATTACHMENT_MAX_BYTES,
  ATTACHMENTS_PER_MESSAGE,
  formatSize,
  looksLikeVideo,
  unturned,
  VIDEO_MAX_BYTES,
  VIDEO_MAX_MS,
} from '@/rules';
import { confirm, inform } from '@/ui/overlays';
import { develop } from '@/ui/photos/develop';
import { changeTray, filesOf } from './tray';

/** What stops each running upload. */
const running = new Map<string, AbortController>();

/** How far each running upload is, from 0 to 100. Apart from the tray, so that only one bar is drawn again. */
export const useProgress = create<Record<string, number>>()(() => ({}));

/** The addresses of the files that wait in some tray. */
const waiting = new Set<string>();

onSignOut(() => {
  for (const key of [...running.keys()]) stop(key);
  waiting.forEach(freeFile);
  waiting.clear();
});

function stop(key: string) {
  running.get(key)?.abort();
  forget(key);
}

function forget(key: string) {
  running.delete(key);
  useProgress.setState(({ [key]: _gone, ...others }) => others, true);
}

export const isUploading = ({ attachment, error }: UploadItem) => !attachment && !error;

/** One that broke off is tried again. */
export const isOnItsWay = (item: UploadItem) => isUploading(item) || !!item.offline;

export const canBeSent = (item: UploadItem) => !item.error || isOnItsWay(item);

export const readyAttachments = (items: readonly UploadItem[]): Attachment[] =>
  items.flatMap(({ attachment }) => attachment ?? []);

export const freePlaces = (chatId: string) => ATTACHMENTS_PER_MESSAGE - filesOf(chatId).length;

export function fileKind(name: string, type: string): PickedFile['kind'] {
  if (type.startsWith('image/')) return 'image';
  return type.startsWith('video/') || looksLikeVideo(name) ? 'video' : 'file';
}

let added = 0;

type Origin = Pick<UploadItem, 'isOnlyHere'>;

/** Puts files into a chat's tray, as far as there is room, and sends them to the server at once. */
export function addFiles(chatId: string, files: readonly PickedFile[], { isOnlyHere }: Origin = {}): void {
  const free = freePlaces(chatId);
  if (files.length > free)
    inform(`Up to ${ATTACHMENTS_PER_MESSAGE} at a time`, 'Send these first, then add more.');
  const items = files
    .slice(0, free)
    .filter((file) => {
      const limit = tooBigFor(file);
      if (limit) refuse(file, limit, isOnlyHere);
      return !limit;
    })
    .map(
      (file): UploadItem => ({
        ...file,
        isOnlyHere,
        name: unturned(file.name),
        key: `u${Date.now()}-${added++}`,
      }),
    );
  changeTray(chatId, (tray) => [...tray, ...items]);
  for (const item of items) {
    waiting.add(item.uri);
    upload(chatId, item);
  }
}

/** What its kind may have at most, told to whoever picked more. */
function tooBigFor({ kind, size }: PickedFile): string | null {
  const isVideo = kind === 'video';
  const limit = isVideo ? VIDEO_MAX_BYTES : ATTACHMENT_MAX_BYTES;
  if (size === null || size <= limit) return null;
  const most = formatSize(limit);
  return isVideo
    ? `Videos can be up to ${most} (about ${VIDEO_MAX_MS / 60_000} minutes).`
    : `Files can be up to ${most}.`;
}

async function refuse(file: PickedFile, limit: string, isOnlyHere = false): Promise<void> {
  const title = `${file.name} is too big`;
  if (!isOnlyHere) return inform(title, limit);
  const wanted = await confirm({ title, message: `${limit} Share it to keep it.`, confirmLabel: 'Share' });
  if (wanted) await share(file, file.name).catch(() => refuse(file, limit, true));
}

async function upload(chatId: string, { key, uri, name, raw }: UploadItem) {
  const sending = new AbortController();
  running.set(key, sending);
  const file = raw ? await develop({ uri, name, type: raw }) : { uri, name };
  if (sending.signal.aborted) return;
  const result = await api.uploadAttachment(chatId, file, {
    signal: sending.signal,
    onProgress: (part) => {
      const percent = Math.round(part * 100);
      if (running.has(key) && useProgress.getState()[key] !== percent) {
        useProgress.setState({ [key]: percent });
      }
    },
  });
  if (sending.signal.aborted) return;
  forget(key);
  const end = result.ok
    ? { attachment: result.data }
    : { error: result.message, offline: !isRefusal(result) };
  changeTray(chatId, (tray) => tray.map((item) => (item.key === key ? { ...item, ...end } : item)));
  tryAgain(!chatsWithFiles().some((chat) => filesOf(chat).some(({ offline }) => offline)));
}

const chatsWithFiles = () => Object.keys(useWriting.getState());

/** An upload can break while all else gets through. A pause of the server is waited for: the connection may outlast it. */
const tryAgain = retrying(() => {
  const { paused, updateRequired } = useSession.getState();
  if (paused || updateRequired) tryAgain(false);
  else chatsWithFiles().forEach(resumeUploads);
});

const startedAt = Date.now();

/** The phone can end the app behind the camera: what was taken meanwhile is there at the next start. */
function takeLeftPhoto(chatId: string) {
  const { cameraSince } = writingIn(chatId);
  if (!cameraSince || cameraSince > startedAt) return;
  changeWriting(chatId, (now) => ({ ...now, cameraSince: undefined }));
  const left = takenSince(cameraSince);
  if (!left) return;
  const { uri, name, size } = left;
  const kind = looksLikeVideo(name) ? 'video' : 'image';
  addFiles(chatId, [{ uri, name, size, kind, raw: kind === 'image' ? 'image/jpeg' : undefined }], {
    isOnlyHere: true,
  });
}

/** After a restart, or when it broke off: what was still on its way then starts again. */
export function resumeUploads(chatId: string): void {
  takeLeftPhoto(chatId);
  const stopped = filesOf(chatId).filter((item) => isOnItsWay(item) && !running.has(item.key));
  if (stopped.length === 0) return;
  changeTray(chatId, (tray) =>
    tray.map((item) => (stopped.includes(item) ? { ...item, error: undefined, offline: undefined } : item)),
  );
  for (const item of stopped) upload(chatId, item);
}

onLive((kind) => {
  if (kind === 'connected') chatsWithFiles().forEach(resumeUploads);
});

export function removeFile(chatId: string, key: string): void {
  const item = filesOf(chatId).find((other) => other.key === key);
  if (!item) return;
  stop(key);
  if (item.attachment) api.removeUpload(chatId, item.attachment.id);
  changeTray(chatId, (tray) => tray.filter((other) => other.key !== key));
  waiting.delete(item.uri);
  freeFile(item.uri);
}

/** Takes out what a message has taken with it, which shows it from here. What couldn't be uploaded stays, and says why. */
export function clearTray(chatId: string): void {
  for (const { attachment, uri } of filesOf(chatId)) {
    if (!attachment) continue;
    waiting.delete(uri);
    keepLocalFile(attachment.id, uri);
  }
  changeTray(chatId, (tray) => tray.filter(({ attachment }) => !attachment));
}
