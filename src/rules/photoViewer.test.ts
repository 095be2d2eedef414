/*
 * Checks which attachments the photo viewer shows, in what order, and how it words their times.
 */
import { photoSubtitle, photoWhen, viewerPhotos } from './photoViewer';

test('the viewer pages through pictures, oldest first', () => {
  const message = (id: string, createdAt: string, kinds: string[], more = {}) => ({
    id,
    createdAt,
    senderId: 'kim',
    deleted: false,
    attachments: kinds.map((kind) => ({ kind, name: `${id} ${kind}`, ...more })),
  });
  // The later message comes first here, so the expected order depends on sorting. The file, the
  // sticker and the deleted message's picture must all be left out.
  const pages = viewerPhotos([
    message('late', '2030-01-02T00:00:00.000Z', ['image', 'file', 'image']),
    message('early', '2030-01-01T00:00:00.000Z', ['image']),
    message('sticker', '2030-01-01T00:00:00.000Z', ['image'], { sticker: true }),
    { ...message('gone', '2030-01-01T00:00:00.000Z', ['image']), deleted: true },
  ]);
  expect(pages.map(({ photo }) => photo.name)).toEqual(['early image', 'late image', 'late image']);
  expect(pages[0]?.message).toEqual({ id: 'early', senderId: 'kim', createdAt: '2030-01-01T00:00:00.000Z' });
});

// 20 March 2030 is a Wednesday.
const NOW = new Date(2030, 2, 20, 15).getTime();

// Six days back is the last day shown by weekday alone; seven days back and tomorrow both get a
// date. The year appears only when it isn't the current one.
test.each([
  [new Date(2030, 2, 20, 9, 5), 'Today 9:05 AM'],
  [new Date(2030, 2, 19, 0, 30), 'Yesterday 12:30 AM'],
  [new Date(2030, 2, 17, 12), 'Sunday 12:00 PM'],
  [new Date(2030, 2, 14, 12), 'Thursday 12:00 PM'],
  [new Date(2030, 2, 13, 23, 59), 'Mar 13, 11:59 PM'],
  [new Date(2030, 2, 21, 1), 'Mar 21, 1:00 AM'],
  [new Date(2029, 2, 5, 19, 45), 'Mar 5, 2029, 7:45 PM'],
])('a photo of %s', (time, expected) => {
  expect(photoWhen(time.toISOString(), NOW)).toBe(expected);
  // The subtitle is the same time wording with the chat's name added.
  expect(photoSubtitle(time.toISOString(), 'Family', NOW)).toBe(`${expected} · in Family`);
});

test('an unreadable time shows nothing', () => {
  expect(photoWhen('soon', NOW)).toBe('');
});
