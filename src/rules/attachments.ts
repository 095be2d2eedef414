/*
 * Turns attachments into short texts for messages and quotes, and recorded levels into waveform
 * bars. Both summaries test for the special kinds first and fall back to the file's name, passed
 * through unturned. Voice lengths go through voiceTime to the shared minute clock.
 */
import { MIB } from './limits';
import { unturned } from './text';
import { minuteClock } from './times';

/** Bars of a voice note's waveform. */
export const VOICE_BARS = 48;

const KIB = 1024;

export function formatSize(bytes: number) {
  if (bytes < KIB) return `${bytes} B`;
  if (bytes < MIB) return `${Math.round(bytes / KIB)} KB`;
  return `${(bytes / MIB).toFixed(1)} MB`;
}

export function fileTypeLabel(name: string) {
  const dot = name.lastIndexOf('.');
  // A dot in first place doesn't count, so '.bashrc' has no extension.
  const extension = dot > 0 ? name.slice(dot + 1) : '';
  return extension && extension.length <= 6 ? extension.toUpperCase() : 'File';
}

export const looksLikeVideo = (name: string) => /\.(mp4|m4v|mov|webm)$/i.test(name);

type Attached = {
  kind: string;
  name: string;
  sticker?: unknown;
  voice?: { durationMs: number } | null;
  video?: unknown;
};

/** What stands for a message without a text of its own. */
export function attachmentSummary(attachments: readonly Attached[]) {
  const [first] = attachments;
  if (!first) return '';
  const count = attachments.length;
  const alone = count === 1;
  const isImage = (attachment: Attached) => attachment.kind === 'image';
  // A sticker can be of kind 'image' too, so it has to be caught before the photos.
  if (alone && first.sticker) return 'Sticker';
  if (alone && first.voice) return `Voice message (${voiceTime(first.voice.durationMs)})`;
  // Videos can be of kind 'file', so they come before the files. Mixed with a PDF they do count as
  // files.
  if (attachments.every((attachment) => attachment.video)) return alone ? 'Video' : `${count} videos`;
  if (attachments.every(isImage)) return alone ? 'Photo' : `${count} photos`;
  if (!attachments.some(isImage)) return alone ? unturned(first.name) : `${count} files`;
  return `${count} attachments`;
}

type Quoted = { kind: string; name: string; count: number; voice?: unknown; video?: unknown };

export function quoteSummary(quoted: Quoted) {
  const rest = quoted.count > 1 ? ` and ${quoted.count - 1} more` : '';
  if (quoted.voice) return `Voice message${rest}`;
  if (quoted.video) return `Video${rest}`;
  return (quoted.kind === 'image' ? 'Photo' : unturned(quoted.name)) + rest;
}

export const voiceTime = (ms: number) => minuteClock(Math.max(0, Math.round(ms / 1000)));

/** Bar heights from 0 to 100 for the levels, from 0 to 1, heard while recording. */
export function toPeaks(levels: readonly number[], bars = VOICE_BARS) {
  // Without levels there is one flat bar instead of an empty list.
  if (!levels.length) return [0];
  const count = Math.min(bars, levels.length);
  // Count is at most the number of levels, so each slice holds at least one; Math.max of an empty
  // slice would be -Infinity. With 100 levels and 48 bars, bar 0 takes levels 0 and 1, and bar 11
  // takes 22 to 24.
  const startOf = (bar: number) => Math.floor((bar * levels.length) / count);
  const peaks = Array.from({ length: count }, (_, bar) =>
    Math.max(...levels.slice(startOf(bar), startOf(bar + 1))),
  );
  // Silence stays flat instead of being blown up to full height.
  const top = Math.max(0.02, ...peaks);
  return peaks.map((peak) => Math.round((peak / top) * 100));
}
