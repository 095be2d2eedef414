/*
 * Fixes how attachments are named, sized, timed and drawn as a waveform, mostly with values right
 * beside a rounding or length limit. The samples below carry only the fields that the summaries
 * read.
 */
import {
  attachmentSummary,
  fileTypeLabel,
  formatSize,
  quoteSummary,
  toPeaks,
  voiceTime,
} from './attachments';

const file = (name: string) => ({ kind: 'file', name });
const photo = { kind: 'image', name: 'a.jpg' };
/**
 * A video is of kind 'file' as well; its video field tells it apart.
 */
const video = { kind: 'file', name: 'a.mp4', video: {} };

// 1535 / 1024 is just under 1.5 and rounds down, 1536 / 1024 is 1.5 and rounds up.
test.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1535, '1 KB'],
  [1536, '2 KB'],
  [1_048_575, '1024 KB'],
  [1_048_576, '1.0 MB'],
  [26_214_400, '25.0 MB'],
])('%d bytes', (bytes, text) => {
  expect(formatSize(bytes)).toBe(text);
});

// A leading dot starts no extension, and 'quicktime' is longer than the 6 letters allowed.
test.each([
  ['archive.tar.gz', 'GZ'],
  ['.bashrc', 'File'],
  ['README', 'File'],
  ['name.', 'File'],
  ['clip.quicktime', 'File'],
])('the type of %s', (name, label) => {
  expect(fileTypeLabel(name)).toBe(label);
});

test.each([
  ['', []],
  ['Sticker', [{ ...photo, sticker: true }]],
  ['Voice message (1:01)', [{ ...file('a.ogg'), voice: { durationMs: 61_000 } }]],
  ['Video', [video]],
  ['2 videos', [video, video]],
  ['Photo', [photo]],
  ['2 photos', [photo, photo]],
  ['notes.pdf', [file('notes.pdf')]],
  ['seagnp.exe', [file('sea\u202Egnp.exe')]],
  ['2 files', [file('notes.pdf'), video]],
  ['2 attachments', [photo, file('notes.pdf')]],
])('%j', (summary, attachments) => {
  expect(attachmentSummary(attachments)).toBe(summary);
});

// The count includes the attachment that is named.
test('a quote names the first attachment and counts the rest', () => {
  expect(quoteSummary({ ...photo, count: 3 })).toBe('Photo and 2 more');
  expect(quoteSummary({ ...file('a.zip'), count: 1 })).toBe('a.zip');
});

test('voice clocks round to the nearest second', () => {
  expect([-900, 499, 500, 59_500, 3_600_000].map(voiceTime)).toEqual([
    '0:00',
    '0:00',
    '0:01',
    '1:00',
    '60:00',
  ]);
});

// Two bars over four levels peak at 0.5 and 0.4, which gives 100 and 80.
test('a waveform is scaled to its loudest bar, but silence stays flat', () => {
  expect(toPeaks([0.1, 0.5, 0.2, 0.4], 2)).toEqual([100, 80]);
  expect(toPeaks([0.01])).toEqual([50]);
  expect(toPeaks([0, 0])).toEqual([0, 0]);
  expect(toPeaks([])).toEqual([0]);
  const rising = toPeaks(Array.from({ length: 100 }, (_, n) => n / 100));
  expect([rising.length, rising.at(-1)]).toEqual([48, 100]);
});
