/*
 * Takes in the files of chat messages, keeps them in the shared uploads map and serves them again.
 * A file is uploaded before its message exists and starts with sent set to false. takeUploads
 * later claims it by id for a message, which opens it to the chat's other members and closes it to
 * deletion. A download picks its bytes through formOf and then answers with the whole file or with
 * one range of it.
 */
import type { Attachment } from '@/core/records';
import {
  ATTACHMENT_MAX_BYTES,
  ATTACHMENTS_PER_MESSAGE,
  cutText,
  looksLikeVideo,
  MIB,
  VIDEO_MAX_BYTES,
  VIDEO_MAX_MS,
  VOICE_MAX_BYTES,
  VOICE_MAX_MS,
  VOICE_MIN_MS,
  VOICE_PEAKS_MAX,
} from '@/rules';
import type { Account } from '../../people/state';
import { type Family, type Service, signedIn } from '../../server/frame';
import { bytes, done, refuse } from '../../server/http';
import { newId } from '../../server/ids';
import { asWebp, imageSize, typeOf, videoSize } from '../../server/media';
import { sendKept } from '../../server/pictures';
import { film } from '../../world/drawings';
import { chatHere, writingIn } from '../access';
import type { Chat, Upload } from '../state';

/** The files of a new message, each the sender's own and not sent yet. */
export function takeUploads({ state }: Service, chat: Chat, me: Account, ids: string[]): Attachment[] {
  if (ids.length > ATTACHMENTS_PER_MESSAGE) {
    refuse(400, `Messages can have at most ${ATTACHMENTS_PER_MESSAGE} files.`);
  }
  // Repeated ids collapse into one, so a file can't stand twice in a message. The limit above
  // still counts them one by one.
  const uploads = [...new Set(ids)].map((id) => {
    const upload = state.uploads.get(id);
    if (!upload || upload.sent || upload.ownerId !== me.id || upload.conversationId !== chat.id) {
      return refuse(400, 'A file of this message is gone. Please attach it again.');
    }
    return upload;
  });
  // Marked in a second pass, once all ids have passed: if the third file is refused, the first two
  // stay unsent and can be attached again.
  for (const upload of uploads) upload.sent = true;
  return uploads.map(({ attachment }) => attachment);
}

export const attachments: Family = (app, service) => {
  const { state } = service;

  app.post('/conversations/:id/attachments', async (c) => {
    const { me, chat } = writingIn(c, service);
    const { name: given = '', voice, duration, peaks = '' } = c.req.query();
    const name = cutText(given.trim(), 200) || 'file';
    // The voice flag wins over the name, so a recording whose name looks like a video is still
    // measured by the voice limits. The kind has to be settled before the body is read, because it
    // decides how many bytes are let in.
    const isVoice = voice === '1';
    const isVideo = !isVoice && looksLikeVideo(name);
    const [max, tooBig] = isVoice
      ? [VOICE_MAX_BYTES, 'That voice message is too long.']
      : isVideo
        ? [VIDEO_MAX_BYTES, `Videos can be at most ${VIDEO_MAX_BYTES / MIB} MB.`]
        : [ATTACHMENT_MAX_BYTES, `Files can be at most ${ATTACHMENT_MAX_BYTES / MIB} MB.`];
    const file = await bytes(c, max, tooBig);

    const attachment: Attachment = { id: newId(), kind: 'file', name, size: file.length };
    // Files that are neither voice nor video by name are tried as a picture. When no size comes
    // back, the attachment simply keeps the kind 'file'.
    const image = isVoice || isVideo ? null : await imageSize(file);
    const video = isVideo ? await videoSize(file) : null;
    if (isVoice) {
      const durationMs = Number(duration);
      // Written as a negated range so that a missing or garbled duration is refused too: it
      // becomes NaN, for which both comparisons are false.
      if (!(durationMs >= VOICE_MIN_MS && durationMs <= VOICE_MAX_MS))
        refuse(400, 'That voice message is too long.');
      // Heights end up as whole numbers from 0 to 100, whatever was sent: '12.6,abc,-3,250'
      // becomes 13, 0, 0 and 100.
      const heights = peaks
        .split(',')
        .map((peak) => Math.min(Math.max(Math.round(Number(peak)) || 0, 0), 100));
      attachment.voice = { durationMs, peaks: heights.slice(0, VOICE_PEAKS_MAX) };
    } else if (image) Object.assign(attachment, { kind: 'image', ...image });
    else if (video) {
      if (video.durationMs > VIDEO_MAX_MS)
        refuse(400, `Videos can be at most ${VIDEO_MAX_MS / 60_000} minutes long.`);
      Object.assign(attachment, { kind: 'video', video });
    }
    // Stored only after the checks above, so a refused upload leaves no entry behind.
    state.uploads.set(attachment.id, {
      attachment,
      conversationId: chat.id,
      ownerId: me.id,
      type: typeOf(name),
      bytes: file,
      sent: false,
    });
    return c.json({ attachment });
  });

  app.delete('/conversations/:id/attachments/:aid', (c) => {
    const { me } = signedIn(c, service);
    const upload = state.uploads.get(c.req.param('aid'));
    // An unknown id gives undefined here, which differs from my id, so missing files and other
    // people's files get the same answer.
    if (upload?.ownerId !== me.id) return refuse(404, 'That file is gone.');
    if (upload.sent) refuse(409, 'That file was sent already.');
    state.uploads.delete(c.req.param('aid'));
    return done(c);
  });

  app.get('/conversations/:id/attachments/:aid/:form', async (c) => {
    const { me, chat } = chatHere(c, service);
    const upload = state.uploads.get(c.req.param('aid'));
    // Until it is sent, only its uploader can fetch the file. A file of another chat counts as
    // gone, even for somebody who is in both.
    const isShown = upload?.conversationId === chat.id && (upload.sent || upload.ownerId === me.id);
    if (!isShown) return refuse(404, 'That file is gone.');
    const form = c.req.param('form');
    const file = await formOf(upload, form);
    const asFile = saved(upload.attachment.name);
    // Matches a single range with a start. 'bytes=-500' or a list of ranges doesn't match and gets
    // the whole file.
    const range = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('Range') ?? '');
    if (!range) return sendKept(c, file, `${upload.attachment.id}-${form}`, asFile);
    // Players ask for a film piece by piece.
    const start = Number(range[1]);
    // Ranges include their last byte, hence the minus one here and the plus one in slice. With
    // 1000 bytes, 'bytes=900-' and 'bytes=900-5000' both end at 999 and send 100 bytes, while
    // 'bytes=1000-' starts past the end and gets a 416.
    const end = Math.min(range[2] ? Number(range[2]) : Number.POSITIVE_INFINITY, file.bytes.length - 1);
    if (start > end) return c.body(null, 416, { 'Content-Range': `bytes */${file.bytes.length}` });
    return c.body(file.bytes.slice(start, end + 1) as Uint8Array<ArrayBuffer>, 206, {
      ...asFile,
      'Content-Type': file.type,
      'Content-Range': `bytes ${start}-${end}/${file.bytes.length}`,
      'Accept-Ranges': 'bytes',
    });
  });
};

/** One of an upload's renditions. */
async function formOf({ attachment, type, bytes }: Upload, form: string) {
  if (form === 'poster') return film;
  // Form names other than the three known ones fall back to the stored bytes, for files of every
  // kind.
  if (form !== 'preview' && form !== 'full') return { type, bytes };
  if (attachment.kind !== 'image') return refuse(404, "That isn't a picture.");
  // Stickers are small, and drawn ones need the reader's own emoji.
  if (attachment.sticker) return { type, bytes };
  // Bytes that can't be converted turn into a refusal here instead of an unexpected error.
  const picture = await asWebp(bytes, form).catch(() => refuse(404, "That picture can't be shown."));
  return { type: 'image/webp', bytes: picture };
}

/** Somebody else's file: a browser that opens its address saves it, and runs nothing of it. */
const saved = (name: string) => ({
  'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(name).replace(/['()*]/g, (mark) => `%${mark.charCodeAt(0).toString(16)}`)}`,
  'Content-Security-Policy': "default-src 'none'; sandbox",
  'X-Content-Type-Options': 'nosniff',
});
